#pragma once

#include "client/Record.h"
#include "engine/core/Time.h"
#include "source/Game/Inventory/Items/PlayerItem.h"

namespace Quib {

class GameItemService;

// Turns one of the lists in a server's response into player items. Lists are registered in PlayerItemLists.cpp, or
// beside the class of their items:
//   static const PlayerList::Entry _lists[] = {
//       PlayerList::From<&TListPlayerModelsResponse::PlayerPotionListResponse,
//                        &TListPlayerPotionResponse::PlayerPotionList, EPlayerItemType::Potion>(),  // plain items
//       PlayerList::From<&TListPlayerModelsResponse::PlayerBankListResponse, &TListPlayerBankResponse::PlayerBankList,
//                        PlayerItemBank>(), …
// The class has a constructor for the record, or a function `Make(record, catalogue)`, which returns null to skip a
// record.
struct PlayerList {
  using Items = std::vector<std::shared_ptr<PlayerItem>>;
  using Reader = void (*)(const Client::TBase& response, const GameItemService& catalogue, Items& items);

  const Client::RecordTable* Source;  // the record type that has the list
  Reader AddItems;

  struct Entry {
    Entry(const PlayerList& list) { All().push_back(list); }
  };

  // All items in the response. The catalogue must be loaded, because some records only refer to it.
  static Items Read(const Client::TBase& response, const GameItemService& catalogue);

  template <auto list, auto records, class T>
  static PlayerList From() {
    return {&Response<list>::Own, [](const Client::TBase& response, const GameItemService& catalogue, Items& items) {
              for (const auto& record : (*(static_cast<const Response<list>&>(response).*list)).*records) {
                Add(items, [&] { return MakeItem<T>(record, catalogue); });
              }
            }};
  }
  template <auto list, auto records, EPlayerItemType type>
  static PlayerList From() {
    return {&Response<list>::Own, [](const Client::TBase& response, const GameItemService&, Items& items) {
              for (const auto& record : (*(static_cast<const Response<list>&>(response).*list)).*records) {
                Add(items, [&] {
                  return std::make_shared<PlayerItem>(record.Id, record.ItemId, type, record.Quantity,
                                                      record.ClientData);
                });
              }
            }};
  }

  template <auto add>  // by a function(const Record& answer, Items& items)
  static PlayerList By() {
    return By<add>(add);
  }

  // An item that can't be created is logged and skipped.
  template <class F>
  static void Add(Items& items, F make) {
    Engine::FrameClock::Guard("A player item is invalid", [&] {
      if (std::shared_ptr<PlayerItem> item = make()) items.push_back(std::move(item));
    });
  }

 private:
  template <auto list>
  using Response = typename Engine::ClassOfMember<decltype(list)>::Type;

  template <auto add, class Record>
  static PlayerList By(void (*)(const Record&, Items&)) {
    return {&Record::Own, [](const Client::TBase& response, const GameItemService&, Items& items) {
              add(static_cast<const Record&>(response), items);
            }};
  }
  template <class T, class Record>
  static std::shared_ptr<PlayerItem> MakeItem(const Record& record, const GameItemService& catalogue) {
    if constexpr (requires { T::Make(record, catalogue); }) {
      return T::Make(record, catalogue);
    } else {
      return std::make_shared<T>(record);
    }
  }
  static std::vector<PlayerList>& All();
};

}  // namespace Quib
