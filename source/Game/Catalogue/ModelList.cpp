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

void ModelList::NotifyReaders(const Client::TBase& response) {
  for (const Reader& reader : Readers()) {
    if (reader.Source != &response.Table()) continue;
    Engine::FrameClock::Guard("A response with catalogue data couldn't be read",
                              [&] { reader.Call(reader, response); });
  }
}

CatalogueIndex ModelList::Read(const Response& response) {
  std::vector<std::pair<GameItemType, Models>> filled;
  size_t count = 0;
  for (const ModelList& list : All()) {
    if (list.Source != &response->Table()) continue;
    Models& models = filled.emplace_back(list.Type, Models()).second;
    list.Make(response, models);
    count += models.size();
  }
  CatalogueIndex index;
  index.MakeRoom(count);
  for (const auto& [type, models] : filled) index.Add(type, models);
  return index;
}

}  // namespace Quib
