import { useMutation, useQuery, useQueryClient } from "@tanstack/react-query";
import { queryKeys } from "@/data/queryKeys";
import {
  deleteExpressMaterial,
  type ExpressMaterial,
  generateExpressMaterial,
  getExpressMaterial,
  listExpressMaterials,
} from "./api";
import { forgetHiddenSentences } from "./hiddenSentences";

export const EXPRESS_LIST_LIMIT = 50;
const MINUTE = 60_000;

export const useExpressMaterialsQuery = (offset = 0, limit = EXPRESS_LIST_LIMIT) =>
  useQuery({
    queryKey: queryKeys.express.list(offset, limit),
    queryFn: () => listExpressMaterials(offset, limit),
    staleTime: MINUTE,
  });

export const useExpressMaterialQuery = (id: ExpressMaterial["id"]) =>
  useQuery({
    queryKey: queryKeys.express.detail(id || "__noop__"),
    queryFn: () => getExpressMaterial(id),
    staleTime: MINUTE,
    enabled: Boolean(id),
  });

export function useGenerateExpressMutation() {
  const queryClient = useQueryClient();
  return useMutation({
    mutationFn: generateExpressMaterial,
    meta: { automaticError: true, reportingOperation: "generate_express" },
    onSuccess(material) {
      // The text can be read at once, and is then asked for like any other.
      if (material.sentences.length > 0) {
        queryClient.setQueryData(queryKeys.express.detail(material.id), material);
      }
      void queryClient.invalidateQueries({ queryKey: queryKeys.express.all });
    },
  });
}

export function useDeleteExpressMaterialMutation() {
  const queryClient = useQueryClient();
  const refresh = () => queryClient.invalidateQueries({ queryKey: queryKeys.express.all });
  return useMutation({
    async mutationFn(id: ExpressMaterial["id"]) {
      await deleteExpressMaterial(id);
      forgetHiddenSentences(id);
      return id;
    },
    meta: { automaticError: true, reportingOperation: "delete_express_material" },
    // Pending until the new list is there: until then the old one still shows the text.
    onSuccess: refresh,
    // The text may be gone all the same: the answer was lost, or another device has deleted it.
    onError: () => void refresh(),
  });
}
