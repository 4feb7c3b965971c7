#include "source/Game/Catalogue/CatalogueIndex.h"

#include "engine/core/Log.h"
#include "source/Common/Util/TextHash.h"

namespace Quib {

// ---- Places

void CatalogueIndex::Places::Insert(int32_t hash, uint32_t place) {
  MakeRoom(++_count);
  Put({hash, place});
}

void CatalogueIndex::Places::Put(Slot slot) {
  size_t at = uint32_t(slot.Hash), mask = _slots.size() - 1;
  while (_slots[at & mask].Place != None) ++at;
  _slots[at & mask] = slot;
}

void CatalogueIndex::Places::MakeRoom(size_t count) {
  if (count * 4 <= _slots.size() * 3) return;
  std::vector<Slot> before(std::bit_ceil(std::max<size_t>(16, count * 4 / 3 + 1)));
  before.swap(_slots);
  size_t start = 0;  // a free slot: starting there splits no run of used slots, so equal texts keep their order
  while (start < before.size() && before[start].Place != None) ++start;
  for (size_t i = 0; i < before.size(); ++i) {
    const Slot& slot = before[(start + i) % before.size()];
    if (slot.Place != None) Put(slot);
  }
}

// ---- Looking up

const CatalogueIndex::Models& CatalogueIndex::OfType(GameItemType type) const {
  static const Models none;
  return size_t(type) < _typeCount ? _byType[size_t(type)] : none;
}

uint32_t CatalogueIndex::PlaceOf(std::string_view id, int32_t hash) const {
  const Models& all = _byType[0];
  return _ids.Find(hash, [&](uint32_t at) { return all[at]->Id() == id; });
}

std::shared_ptr<GIModel> CatalogueIndex::ById(std::string_view id) const {
  uint32_t place = PlaceOf(id, TextHash(id));
  return place == Places::None ? nullptr : _byType[0][place];
}

std::shared_ptr<GIModel> CatalogueIndex::ByName(std::string_view name, GameItemType type) const {
  const Models& all = _byType[0];
  uint32_t place = _names.Find(TextHash(name), [&](uint32_t at) {
    return (type == GameItemType::Unknown || _types[at] == type) && all[at]->Name() == name;
  });
  return place == Places::None ? nullptr : all[place];
}

// ---- Adding and removing

void CatalogueIndex::MakeRoom(size_t count) {
  _byType[0].reserve(count);
  _types.reserve(count);
  _ids.MakeRoom(count);
  _names.MakeRoom(count);
}

void CatalogueIndex::Add(GameItemType type, const Models& models) {
  Models& all = _byType[0];
  bool isRenamed = false;
  for (const auto& model : models) {
    if (model->Id().empty()) {
      Engine::Log::Error("The catalogue has an item without an id: " + model->ToString());
      continue;
    }
    if (uint32_t place = PlaceOf(model->Id(), model->HashId()); place != Places::None) {
      isRenamed |= all[place]->Name() != model->Name();
      all[place]->Copy(*model);
      if (_types[place] == GameItemType::Unknown) List(place, type);
      continue;
    }
    _ids.Insert(model->HashId(), uint32_t(all.size()));
    _names.Insert(TextHash(model->Name()), uint32_t(all.size()));
    all.push_back(model);
    _types.push_back(GameItemType::Unknown);
    List(uint32_t(all.size() - 1), type);
  }
  if (isRenamed) IndexNames();
}

void CatalogueIndex::List(uint32_t place, GameItemType type) {
  _types[place] = type;
  if (type != GameItemType::Unknown) _byType[size_t(type)].push_back(_byType[0][place]);
}

void CatalogueIndex::Add(const CatalogueIndex& newer) {
  for (size_t type = 1; type < _typeCount; ++type) Add(GameItemType(type), newer._byType[type]);
}

void CatalogueIndex::IndexNames() {
  _names = {};
  const Models& all = _byType[0];
  for (uint32_t place = 0; place < all.size(); ++place) _names.Insert(TextHash(all[place]->Name()), place);
}

void CatalogueIndex::DetachFromResponse(const std::shared_ptr<const Client::TBase>& response) {
  const Models& all = _byType[0];
  std::unordered_set<std::shared_ptr<GIModel>> gone;
  for (uint32_t place = 0; place < all.size(); ++place) {
    if (!all[place]->DetachFromResponse(response)) continue;
    _types[place] = GameItemType::Unknown;
    gone.insert(all[place]);
  }
  if (gone.empty()) return;
  for (size_t type = 1; type < _typeCount; ++type) {
    std::erase_if(_byType[type], [&](const auto& model) { return gone.contains(model); });
  }
}

}  // namespace Quib
