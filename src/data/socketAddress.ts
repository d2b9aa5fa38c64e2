import { API_DIRECT_BASE } from "./http";

/** Sockets carry their credential in the query, since they have no headers. */
export function socketAddress(path: string, query: Record<string, string | number>): string {
  const base = API_DIRECT_BASE.replace(/^http/, "ws").replace(/\/?$/, "/");
  const fields = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${base}${path}?${fields.join("&")}`;
}
