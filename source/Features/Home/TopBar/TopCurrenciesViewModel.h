#pragma once

#include <array>

#include "source/Common/Bindings/RollingValueBinding.h"
#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Alliance/AllianceFlagSourceAndPaletteAssetIds.h"
#include "source/Features/Home/TopBar/TopBarItems.h"

namespace Quib {

class GIBaseItem;
struct AllianceUpdatedMessage;
struct CampaignUpdatedMessage;
struct EnergyCacheReadyMessage;
enum class EStoreElement : int32_t;

// The counters on top of the screens: those that a screen holds, or else those of the UI state. A tap shows where to
// get more.
class TopCurrenciesViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RollingValueContext> Tickets, GoldenTickets, Gold, Gem, StatBoostV1Arena, StatBoostV2AllianceWars,
      WarCoin, PromotionCredits, FinePromotionCredits, SuperiorPromotionCredits;
  PropertyBinding<int32_t> Trophy, Mask;
  PropertyBinding<std::string> CampaignEnergy, ChallengeEnergy, WarEnergy, TrophyPayoutTimer;
  PropertyBinding<AllianceFlagSourceAndPaletteAssetIds> FlagSourceAndPaletteIds;

  // Which of them are shown
  PropertyBinding<bool> EnableTickets, EnableGoldenTickets, EnableGold, EnableGems, EnableTrophies, EnableMasks,
      EnableCampaignEnergy, EnableChallengeEnergy, EnableAlliance, EnableStatBoostV1, EnableStatBoostV2, EnableWarCoin,
      EnablePromotionCredits, EnableFinePromotionCredits, EnableSuperiorPromotionCredits, ShowTrophyPayoutTimer;
  PropertyBinding<bool> ShowWarEnergyTimer;  // in place of the war's energy, always the first of the items below

  // True for a moment when the amount has grown
  PropertyBinding<bool> PlayTicketsFeedback, PlayGoldenTicketsFeedback, PlayGoldFeedback, PlayGemsFeedback,
      PlayTrophyFeedback, PlayMaskFeedback, PlayStatBoostV1ArenaFeedback, PlayStatBoostV2AllianceWarsFeedback,
      PlayWarCoinFeedback, PlayPromotionCreditsFeedback, PlayFinePromotionCreditsFeedback,
      PlaySuperiorPromotionCreditsFeedback;

  // The counters for all other items
  PropertyBinding<bool> EnableMaterial1, EnableMaterial2, EnableMaterial3, EnableMaterial4;
  PropertyBinding<std::shared_ptr<GIBaseItem>> MaterialIcon1, MaterialIcon2, MaterialIcon3, MaterialIcon4;
  PropertyBinding<RollingValueContext> MaterialText1, MaterialText2, MaterialText3, MaterialText4;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleFrame() override;

  void GoToTicketStore();
  void GoToGoldenTicketStore();
  void GoToGemStore();
  void GoToGoldStore();
  void GoToBuyCampaignEnergyPopup();
  void OnWarEnergyButtonPressed();
  void OnStatBoostV1ArenaButtonPressed();
  void OnStatBoostV2AllianceWarsButtonPressed();
  void OnPromotionCreditsButtonPressed();
  void OnFinePromotionCreditsButtonPressed();
  void OnSuperiorPromotionCreditsButtonPressed();
  void OnWarCoinButtonPressed();
  void OnTrophyButtonPressed();
  void OnMaskButtonPressed();
  void OnMaterial1ButtonPressed() { PressMaterial(0); }
  void OnMaterial2ButtonPressed() { PressMaterial(1); }
  void OnMaterial3ButtonPressed() { PressMaterial(2); }
  void OnMaterial4ButtonPressed() { PressMaterial(3); }

 private:
  using Currencies = TopBarPreviewFacade::Currencies;
  using DynamicItem = TopBarPreviewFacade::DynamicItem;
  struct Counter;
  struct MaterialSlot;
  static const Counter _counters[];
  static const MaterialSlot _slots[];

  // ---- Which counters are shown
  void HandleState(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleOverride(const Currencies& currencies, const TopBarPreviewFacade::DynamicItems& items);
  void HandleReset();
  void HandleEnergies(const EnergyCacheReadyMessage&);
  void UpdateConfiguration();
  Currencies CurrenciesOfState() const;
  void ActivateItems(Currencies currencies, std::vector<DynamicItem> items);
  void ChooseStatBoost(Currencies& currencies);
  void AddWarEnergy(std::vector<DynamicItem>& items);
  void FillSlots(std::vector<DynamicItem> items);

  // ---- Their values
  void UpdateSlots();
  void HandlePreview(const PreviewChangedMessage& message);
  void HandleCampaign(const CampaignUpdatedMessage&) { UpdateEnergies(); }
  void HandleAlliance(const AllianceUpdatedMessage&) { UpdateFlag(); }
  void ShowValue(const Counter& counter, bool isImmediate);
  void UpdateEnergies();
  void UpdateEnergyTimers();
  void UpdateTrophyPayout();
  void UpdateFlag();

  static void ShowWhereToGet(EStoreElement element, EStoreElement soldWith);
  static void ShowWhereToGet(std::string_view itemId);
  void PressMaterial(size_t slot);

  std::vector<TopBarItemsConfig> _topBarItemsConfiguration;
  TopBarItemsConfig _defaultConfiguration;  // for UI states that no other configuration names
  std::vector<StateTransition> _bypassTopBarConfiguration;

  Engine::Ref<TopBarPreviewFacade> _topBar;
  std::array<DynamicItem, TopBarPreviewFacade::MAX_DYNAMIC_ITEMS> _materials;  // an empty id: the counter is free
  std::optional<ECurrencyType> _lastStatBoost;
  bool _hasCampaignEnergy = false, _hasWarEnergy = false;
  bool _awaitsWarEnergy = false;  // the player's amount isn't known yet
  DESCRIBED(TopCurrenciesViewModel)
};

}  // namespace Quib
