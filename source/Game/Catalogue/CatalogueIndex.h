#pragma once

#include <array>

#include "engine/core/EnumCount.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

// The models of the catalogue by type, id and name.
class CatalogueIndex {
 public:
  using Models = std::vector<std::shared_ptr<GIModel>>;

  const Models& OfType(GameItemType type) const;  // in the order in which they came; Unknown: all
  std::shared_ptr<GIModel> ById(std::string_view id) const;
  std::shared_ptr<GIModel> ByName(std::string_view name, GameItemType type) const;  // the first one

  void MakeRoom(size_t count);  // count: the total, not only the new ones
  // Adds models of that type. If a model's id is known already, the existing object stays and takes over the new
  // values.
  void Add(GameItemType type, const Models& models);
  void Add(const CatalogueIndex& newer);
  // Called when a newer response is in use. Models that only the older `response` contains are no longer listed by
  // type, so that the game offers no recipe that the server would refuse. They are still found by id.
  void DetachFromResponse(const std::shared_ptr<const Client::TBase>& response);

 private:
  // A hash table from texts to positions in the list of all models. For equal texts, the first position comes first.
  class Places {
   public:
    void MakeRoom(size_t count);  // count: the total, not only the new ones
    void Insert(int32_t hash, uint32_t place);
    template <class F>
    uint32_t Find(int32_t hash, F isWanted) const {
      if (_slots.empty()) return None;
      for (size_t at = uint32_t(hash);; ++at) {
        const Slot& slot = _slots[at & (_slots.size() - 1)];
        if (slot.Place == None || (slot.Hash == hash && isWanted(slot.Place))) return slot.Place;
      }
    }
    static constexpr uint32_t None = UINT32_MAX;

   private:
    struct Slot {
      int32_t Hash = 0;
      uint32_t Place = None;
    };
    void Put(Slot slot);

    std::vector<Slot> _slots;  // their number is a power of two
    size_t _count = 0;
  };
  uint32_t PlaceOf(std::string_view id, int32_t hash) const;
  void List(uint32_t place, GameItemType type);
  void IndexNames();

  static constexpr size_t _typeCount = Engine::EnumCount<GameItemType>;
  std::array<Models, _typeCount> _byType;
  std::vector<GameItemType> _types;  // the type of each model in the list of all
  Places _ids, _names;
};

}  // namespace Quib
