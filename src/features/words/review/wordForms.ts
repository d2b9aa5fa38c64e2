/** A verb, and its other forms: third person, past, participle, -ing. What repeats an earlier form is left out. */
const IRREGULAR_VERBS = `
be am is are was were been being
have has had having
do does did done doing
go goes went gone going
make makes made making
take takes took taken taking
come comes came coming
see sees saw seen seeing
know knows knew known knowing
get gets got gotten getting
give gives gave given giving
find finds found finding
think thinks thought thinking
tell tells told telling
become becomes became becoming
show shows showed shown showing
leave leaves left leaving
feel feels felt feeling
put puts putting
bring brings brought bringing
begin begins began begun beginning
keep keeps kept keeping
hold holds held holding
write writes wrote written writing
stand stands stood standing
hear hears heard hearing
let lets letting
mean means meant meaning
set sets setting
meet meets met meeting
pay pays paid paying
run runs ran running
sit sits sat sitting
speak speaks spoke spoken speaking
break breaks broke broken breaking
buy buys bought buying
read reads reading
send sends sent sending
spend spends spent spending
build builds built building
lose loses lost losing
win wins won winning
fall falls fell fallen falling
cut cuts cutting
eat eats ate eaten eating
drink drinks drank drunk drinking
sing sings sang sung singing
swim swims swam swum swimming
ring rings rang rung ringing
drive drives drove driven driving
fly flies flew flown flying
grow grows grew grown growing
throw throws threw thrown throwing
blow blows blew blown blowing
draw draws drew drawn drawing
rise rises rose risen rising
ride rides rode ridden riding
bite bites bit bitten biting
hide hides hid hidden hiding
choose chooses chose chosen choosing
freeze freezes froze frozen freezing
steal steals stole stolen stealing
wake wakes woke woken waking
wear wears wore worn wearing
teach teaches taught teaching
catch catches caught catching
fight fights fought fighting
light lights lit lighting
lead leads led leading
spread spreads spreading
feed feeds fed feeding
lend lends lent lending
bend bends bent bending
sell sells sold selling
shoot shoots shot shooting
sleep sleeps slept sleeping
creep creeps crept creeping
weep weeps wept weeping
seek seeks sought seeking
understand understands understood understanding
forget forgets forgot forgotten forgetting
forgive forgives forgave forgiven forgiving
forbid forbids forbade forbidden forbidding
hang hangs hung hanging
hit hits hitting
quit quits quitting
shut shuts shutting
split splits splitting
cost costs costing
hurt hurts hurting
beat beats beaten beating
bind binds bound binding
bleed bleeds bled bleeding
breed breeds bred breeding
dig digs dug digging
deal deals dealt dealing
dream dreams dreamt dreamed dreaming
flee flees fled fleeing
grind grinds ground grinding
kneel kneels knelt kneeling
lean leans leant leaned leaning
learn learns learnt learned learning
leap leaps leapt leaped leaping
lie lies lay lain lying
mistake mistakes mistook mistaken mistaking
overcome overcomes overcame overcoming
prove proves proved proven proving
shed sheds shedding
shrink shrinks shrank shrunk shrinking
slide slides slid sliding
smell smells smelt smelled smelling
spell spells spelt spelled spelling
spill spills spilt spilled spilling
spring springs sprang sprung springing
stick sticks stuck sticking
sting stings stung stinging
stink stinks stank stunk stinking
strike strikes struck striking
string strings strung stringing
swear swears swore sworn swearing
sweep sweeps swept sweeping
swing swings swung swinging
tear tears tore torn tearing
tread treads trod trodden treading
undergo undergoes underwent undergone undergoing
upset upsets upsetting
wind winds wound winding
withdraw withdraws withdrew withdrawn withdrawing
withstand withstands withstood withstanding`;

const IRREGULAR_NOUNS = `
child children
man men
woman women
foot feet
tooth teeth
goose geese
mouse mice
louse lice
ox oxen
leaf leaves
loaf loaves
knife knives
wife wives
life lives
wolf wolves
shelf shelves
self selves
half halves
calf calves
elf elves
scarf scarves
wharf wharves
hoof hooves
person people
die dice`;

const readTable = (table: string) =>
  new Map(
    table
      .trim()
      .split("\n")
      .map((row) => row.split(" "))
      .map(([word = "", ...forms]) => [word, forms]),
  );

export const IRREGULAR_VERB_FORMS = readTable(IRREGULAR_VERBS);
const IRREGULAR_PLURALS = readTable(IRREGULAR_NOUNS);

const VOWEL = /[aeiou]/;

function regularForms(word: string): string[] {
  const without = (count: number) => word.slice(0, -count);
  if (/.[^aeiou]y$/.test(word)) return [`${without(1)}ies`, `${without(1)}ied`, `${word}ing`];
  if (word.endsWith("ie")) return [`${without(2)}ying`, `${word}s`];
  if (word.endsWith("fe")) return [`${without(2)}ves`];
  if (/(^|[^f])f$/.test(word)) return [`${without(1)}ves`, `${word}s`];
  if (word.endsWith("e")) return [`${word}s`, `${word}d`, `${without(1)}ing`];
  return [
    ...(word.endsWith("s") ? [] : [`${word}s`]),
    ...(/(s|x|z|ch|sh)$/.test(word) ? [`${word}es`] : []),
    `${word}ed`,
    `${word}ing`,
  ];
}

const NO_DOUBLE_FINALS = /[wxy]/;

/** "stop", "stopped". */
function doubledForms(word: string): string[] {
  const [before = "", last = ""] = word.slice(-2);
  const canDouble = !VOWEL.test(last) && !NO_DOUBLE_FINALS.test(last);
  const doubles = word.length >= 3 && VOWEL.test(before) && canDouble;
  return doubles ? [`${word}${last}ing`, `${word}${last}ed`] : [];
}

/**
 * How an English word, in lower case, may stand in a sentence. The forms are built by rule: some are no words, which
 * only means that no sentence has them.
 */
export function getEnglishVariants(word: string): string[] {
  return [
    ...new Set([
      word,
      ...(IRREGULAR_VERB_FORMS.get(word) ?? []),
      ...(IRREGULAR_PLURALS.get(word) ?? []),
      ...regularForms(word),
      `${word}er`,
      `${word}est`,
      `${word}ly`,
      ...(word.endsWith("ic") ? [`${word}ally`] : []),
      ...doubledForms(word),
    ]),
  ];
}

/** In the order in which they are tried. */
const ROMANCE_SUFFIXES: Record<string, string> = {
  es: "aron aban emos ados adas ando endo ción mente ísimo ísima ar er ir os as es o a",
  fr: "aient eront rons ment tion ions ant ent aux er re ir es ez e s",
  it: "arono avano mente zione ando endo are ere ire ato ano ono i o a e",
  pt: "aram avam mente ção ando endo ar er ir os as es o a",
};

/** What the forms of a Spanish, French, Italian or Portuguese word have in common; null when too little is left. */
export function getRomanceStem(word: string, language: string): string | null {
  const suffixes = Object.hasOwn(ROMANCE_SUFFIXES, language) ? ROMANCE_SUFFIXES[language]?.split(" ") : [];
  const suffix = suffixes?.find((one) => word.endsWith(one) && word.length - one.length >= 4);
  return suffix ? word.slice(0, -suffix.length) : null;
}
