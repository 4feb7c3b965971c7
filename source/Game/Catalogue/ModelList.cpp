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
  std::vector<std::pair<GameItemType, Models>> filled;
  size_t count = 0;
  for (const ModelList& list : All()) {
    if (list.Source != &answer->Table()) continue;
    Models& models = filled.emplace_back(list.Type, Models()).second;
    list.Make(answer, models);
    count += models.size();
  }
  CatalogueIndex index;
  index.MakeRoom(count);
  for (const auto& [type, models] : filled) index.Add(type, models);
  return index;
}

}  // namespace Quib
