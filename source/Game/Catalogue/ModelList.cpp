#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

std::vector<ModelList>& ModelList::All() {
  static std::vector<ModelList> lists;
  return lists;
}

CatalogueIndex ModelList::Read(const Answer& answer) {
  CatalogueIndex index;
  for (const ModelList& list : All()) {
    if (list.Source != &answer->Table()) continue;
    Models models;
    list.Make(answer, models);
    index.Add(list.Type, models);
  }
  return index;
}

}  // namespace Quib
