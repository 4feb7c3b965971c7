#include "source/Game/Catalogue/ModelList.h"

namespace Quib {

std::vector<ModelList>& ModelList::All() {
  static std::vector<ModelList> lists;
  return lists;
}

std::vector<ModelList::Reader>& ModelList::Readers() {
  static std::vector<Reader> readers;
  return readers;
}

void ModelList::TellReaders(const Client::TBase& answer) {
  for (const Reader& reader : Readers()) {
    if (reader.Source != &answer.Table()) continue;
    Engine::FrameClock::Guard("An answer of the catalogue could not be read", [&] { reader.Call(reader, answer); });
  }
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
