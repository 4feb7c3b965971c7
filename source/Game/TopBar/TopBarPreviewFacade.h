#pragma once

#include <array>
#include <map>
#include <optional>

#include "engine/core/Callback.h"
#include "engine/core/EnumCount.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Game/TopBar/BattleEnergiesManager.h"
#include "source/Game/TopBar/TopBarMessages.h"

namespace Quib {

class InventoryFacade;
struct InventoryItemsMessage;
struct WarEnergyItemUpdatedMessage;

// The counters of the top bar.
ENUM(ECurrencyType, Tickets = 0, GoldenTickets = 1, Gold = 2, Gem = 3, Trophy = 4, Energy = 5, CharacterTask = 7,
     CampaignEnergy = 8, HomeButtonSlot = 9, ChallengeEnergy = 10, Alliance = 11, StatBoostV1Arena = 12, WarEnergy = 13,
     WarCoin = 14, StatBoostV2AllianceWars = 15, KeepCurrentStatBoostCurrency = 16, PromotionCredits = 17,
     FinePromotionCredits = 18, SuperiorPromotionCredits = 19, Mask = 20);

// The values in the top bar. They follow the inventory, except while rewards fly there: then they count up as the
// rewards arrive.
class TopBarPreviewFacade : public Engine::Object {
 public:
  explicit TopBarPreviewFacade(Engine::Ref<InventoryFacade> inventoryFacade);

  // ---- The values shown

  int32_t Shown(UIRewardType type) const { return _shown.at(size_t(type)); }
  int32_t Gold() const { return Shown(UIRewardType::Gold); }
  int32_t Gem() const { return Shown(UIRewardType::Gem); }
  int32_t Trophy() const { return Shown(UIRewardType::Trophy); }
  int32_t Mask() const { return Shown(UIRewardType::Mask); }
  int32_t Tickets() const { return Shown(UIRewardType::Ticket); }
  int32_t GoldenTickets() const { return Shown(UIRewardType::GoldenTicket); }
  int32_t Energy() const { return Shown(UIRewardType::Energy); }
  int32_t CampaignEnergy() const { return Shown(UIRewardType::CampaignEnergy); }
  int32_t WarEnergy() const { return Shown(UIRewardType::WarEnergy); }
  int32_t WarCoin() const { return Shown(UIRewardType::WarCoin); }
  int32_t StatBoostV1BoostCube() const { return Shown(UIRewardType::StatBoostV1Arena); }
  int32_t StatBoostV2SpecialBoostCube() const { return Shown(UIRewardType::StatBoostV2AllianceWars); }
  int32_t PromotionCredits() const { return Shown(UIRewardType::PromotionCredits); }
  int32_t FinePromotionCredits() const { return Shown(UIRewardType::FinePromotionCredits); }
  int32_t SuperiorPromotionCredits() const { return Shown(UIRewardType::SuperiorPromotionCredits); }
  int32_t TotalBattleEnergy() const { return _totals.BattleEnergy; }
  int32_t TotalCampaignEnergy() const { return _totals.CampaignEnergy; }
  int32_t TotalWarEnergy() const { return _totals.WarEnergy; }
  int32_t MaxLevel() const { return _totals.Level; }
  int32_t PlayerLevel() const { return _playerLevel; }
  float LevelExperience() const { return _levelExperience; }  // 0..1 of the way to the next level

  void UpdateFromInventory();
  void ResetPreviews() { _previews.clear(); }  // forgets rewards that are still on their way
  Engine::Event<const std::vector<UIRewardType>&> OnPreviewChanged;

  // ---- The counters

  struct DynamicItem {
    std::string ItemId;
    Engine::Callback<void(const std::string& itemId)> OnClick;  // empty: the bar's default
    bool operator==(const DynamicItem&) const = default;
  };
  using Currencies = std::vector<ECurrencyType>;
  using DynamicItems = std::optional<std::vector<DynamicItem>>;  // empty: no such items
  static constexpr int32_t MAX_DYNAMIC_ITEMS = 4;

  struct Places {
    TopBarPreviewFacade::Currencies Currencies;
    std::vector<DynamicItem> Items;
  };
  // Shows the counters that a screen needs, as long as the screen keeps the result. If several screens do, the newest
  // result counts:
  //   _bar = The<TopBarPreviewFacade>()->Hold({ECurrencyType::Gem});  // in OnShow; OnHide releases it
  [[nodiscard]] SharedGuard Hold(Currencies places, std::vector<DynamicItem> items = {});
  std::shared_ptr<const Places> HeldPlaces() const;  // null: the bar uses its own list for the UI state

  Engine::Event<const Currencies&, const DynamicItems&> OnOverrideTopBarCurrencies;
  Engine::Event<> ResetCurrenciesFromCurrentUIState;
  void OverrideTopBarCurrencies(const Currencies& currencies, const std::optional<std::vector<std::string>>& itemIds);
  void OverrideTopBarCurrencies(const Currencies& currencies, const DynamicItems& items) {
    OnOverrideTopBarCurrencies.Raise(currencies, items);
  }
  void ResetTopBarCurrencies() { ResetCurrenciesFromCurrentUIState.Raise(); }
  // Returns the counter of this item. Empty: show the item as a DynamicItem instead.
  std::optional<ECurrencyType> TryGetCurrencyType(const std::string& itemId) const;

  BattleEnergiesManager BattleEnergies;

 private:
  struct Preview {
    int32_t Pending = 0;         // announced, but not yet arrived
    float Start = 0, Total = 0;  // what the bar showed before the first; what has arrived since
  };
  struct Totals {
    int32_t BattleEnergy = 0, CampaignEnergy = 0, WarEnergy = 0, Level = 0;
    bool operator==(const Totals&) const = default;
  };

  void ShowHeldPlaces();
  bool IsPreviewModeActive(UIRewardType type) const;
  bool UpdateTotals();
  void UpdateLevel();
  void RaiseUpdate(const std::vector<UIRewardType>& types);

  void HandleInventory(const InventoryItemsMessage& message);
  void HandlePreview(const HUDInfoPreviewMessage& message);
  void HandleConfirmation(const HUDInfoConfirmationMessage& message);
  void HandleWarEnergyItem(const WarEnergyItemUpdatedMessage& message);
  void HandleWarEnergy();

  Engine::Ref<InventoryFacade> _inventory;
  std::array<int32_t, Engine::EnumCount<UIRewardType>> _shown{};
  Totals _totals;
  int32_t _playerLevel = 0;
  float _levelExperience = 0;
  int32_t _currentXp = 0;                                // the experience within the level that the bar shows
  std::vector<std::weak_ptr<const Places>> _heldPlaces;  // the newest last
  std::map<UIRewardType, Preview> _previews;
  int32_t _previewTargetXp = 0;  // the experience that the level takes, when rewards were announced
};

}  // namespace Quib
