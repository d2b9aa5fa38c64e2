export interface Bilingual {
  english: string;
  chinese: string;
}
