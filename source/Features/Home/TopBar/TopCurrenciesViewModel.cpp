#include "source/Features/Home/TopBar/TopCurrenciesViewModel.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGameEnergy.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TopCurrenciesViewModel, InitializableViewModel, Tickets, GoldenTickets, Gold, Gem, StatBoostV1Arena,
         StatBoostV2AllianceWars, WarCoin, PromotionCredits, FinePromotionCredits, SuperiorPromotionCredits, Trophy,
         Mask, CampaignEnergy, ChallengeEnergy, WarEnergy, TrophyPayoutTimer, FlagSourceAndPaletteIds, EnableTickets,
         EnableGoldenTickets, EnableGold, EnableGems, EnableTrophies, EnableMasks, EnableCampaignEnergy,
         EnableChallengeEnergy, EnableAlliance, EnableStatBoostV1, EnableStatBoostV2, EnableWarCoin,
         EnablePromotionCredits, EnableFinePromotionCredits, EnableSuperiorPromotionCredits, ShowTrophyPayoutTimer,
         ShowWarEnergyTimer, PlayTicketsFeedback, PlayGoldenTicketsFeedback, PlayGoldFeedback, PlayGemsFeedback,
         PlayTrophyFeedback, PlayMaskFeedback, PlayStatBoostV1ArenaFeedback, PlayStatBoostV2AllianceWarsFeedback,
         PlayWarCoinFeedback, PlayPromotionCreditsFeedback, PlayFinePromotionCreditsFeedback,
         PlaySuperiorPromotionCreditsFeedback, EnableMaterial1, EnableMaterial2, EnableMaterial3, EnableMaterial4,
         MaterialIcon1, MaterialIcon2, MaterialIcon3, MaterialIcon4, MaterialText1, MaterialText2, MaterialText3,
         MaterialText4, GoToTicketStore, GoToGoldenTicketStore, GoToGemStore, GoToGoldStore, GoToBuyCampaignEnergyPopup,
         OnWarEnergyButtonPressed, OnStatBoostV1ArenaButtonPressed, OnStatBoostV2AllianceWarsButtonPressed,
         OnPromotionCreditsButtonPressed, OnFinePromotionCreditsButtonPressed, OnSuperiorPromotionCreditsButtonPressed,
         OnWarCoinButtonPressed, OnTrophyButtonPressed, OnMaskButtonPressed, OnMaterial1ButtonPressed,
         OnMaterial2ButtonPressed, OnMaterial3ButtonPressed, OnMaterial4ButtonPressed, _topBarItemsConfiguration,
         _defaultConfiguration, _bypassTopBarConfiguration);

using Morvent::UIManager;
using Bar = TopCurrenciesViewModel;
using Tokens = InventoryFacade::TokenFilter;

// ---- The table of the counters

static bool HasCompetitivePlay() {
  return The<InventoryFacade>()->IsPlayerFeatureAvailable(PlayerFeatureType::CompetitivePlay);
}
static bool HasArena() {
  return The<LeaderboardFacade>()->HasFeatureAndLeaderboard(PlayerFeatureType::ArenaTournaments);
}
static bool HasCampaignEnergy() { return The<TopBarPreviewFacade>()->TotalCampaignEnergy() > 0; }

struct TopCurrenciesViewModel::Counter {
  ECurrencyType Place;
  PropertyBinding<bool> Bar::* IsShown;
  bool (*IsThere)() = nullptr;  // whether the player has this feature; null: always

  // ---- Of those whose value comes from the inventory
  UIRewardType Type = UIRewardType::Unknown;
  PropertyBinding<bool> Bar::* Pulse = nullptr;
  PropertyBinding<RollingValueContext> Bar::* Rolling = nullptr;
  PropertyBinding<int32_t> Bar::* Whole = nullptr;  // replaces `Rolling` for counters that don't roll
};
const Bar::Counter Bar::_counters[] = {
    {ECurrencyType::Tickets, &Bar::EnableTickets, {}, UIRewardType::Ticket, &Bar::PlayTicketsFeedback, &Bar::Tickets},
    {ECurrencyType::GoldenTickets,
     &Bar::EnableGoldenTickets,
     {},
     UIRewardType::GoldenTicket,
     &Bar::PlayGoldenTicketsFeedback,
     &Bar::GoldenTickets},
    {ECurrencyType::Gold, &Bar::EnableGold, {}, UIRewardType::Gold, &Bar::PlayGoldFeedback, &Bar::Gold},
    {ECurrencyType::Gem, &Bar::EnableGems, {}, UIRewardType::Gem, &Bar::PlayGemsFeedback, &Bar::Gem},
    {ECurrencyType::Trophy,
     &Bar::EnableTrophies,
     &HasCompetitivePlay,
     UIRewardType::Trophy,
     &Bar::PlayTrophyFeedback,
     {},
     &Bar::Trophy},
    {ECurrencyType::Mask, &Bar::EnableMasks, &HasArena, UIRewardType::Mask, &Bar::PlayMaskFeedback, {}, &Bar::Mask},
    {ECurrencyType::StatBoostV1Arena,
     &Bar::EnableStatBoostV1,
     {},
     UIRewardType::StatBoostV1Arena,
     &Bar::PlayStatBoostV1ArenaFeedback,
     &Bar::StatBoostV1Arena},
    {ECurrencyType::StatBoostV2AllianceWars,
     &Bar::EnableStatBoostV2,
     {},
     UIRewardType::StatBoostV2AllianceWars,
     &Bar::PlayStatBoostV2AllianceWarsFeedback,
     &Bar::StatBoostV2AllianceWars},
    {ECurrencyType::WarCoin, &Bar::EnableWarCoin, {}, UIRewardType::WarCoin, &Bar::PlayWarCoinFeedback, &Bar::WarCoin},
    {ECurrencyType::PromotionCredits,
     &Bar::EnablePromotionCredits,
     {},
     UIRewardType::PromotionCredits,
     &Bar::PlayPromotionCreditsFeedback,
     &Bar::PromotionCredits},
    {ECurrencyType::FinePromotionCredits,
     &Bar::EnableFinePromotionCredits,
     {},
     UIRewardType::FinePromotionCredits,
     &Bar::PlayFinePromotionCreditsFeedback,
     &Bar::FinePromotionCredits},
    {ECurrencyType::SuperiorPromotionCredits,
     &Bar::EnableSuperiorPromotionCredits,
     {},
     UIRewardType::SuperiorPromotionCredits,
     &Bar::PlaySuperiorPromotionCreditsFeedback,
     &Bar::SuperiorPromotionCredits},
    {ECurrencyType::CampaignEnergy, &Bar::EnableCampaignEnergy, &HasCampaignEnergy},
    {ECurrencyType::ChallengeEnergy, &Bar::EnableChallengeEnergy},
    {ECurrencyType::Alliance, &Bar::EnableAlliance}};

struct TopCurrenciesViewModel::MaterialSlot {
  PropertyBinding<bool> Bar::* IsShown;
  PropertyBinding<std::shared_ptr<GIBaseItem>> Bar::* Icon;
  PropertyBinding<RollingValueContext> Bar::* Text;
};
const Bar::MaterialSlot Bar::_slots[] = {{&Bar::EnableMaterial1, &Bar::MaterialIcon1, &Bar::MaterialText1},
                                         {&Bar::EnableMaterial2, &Bar::MaterialIcon2, &Bar::MaterialText2},
                                         {&Bar::EnableMaterial3, &Bar::MaterialIcon3, &Bar::MaterialText3},
                                         {&Bar::EnableMaterial4, &Bar::MaterialIcon4, &Bar::MaterialText4}};

// Sets the property only if its value differs, because each change makes the bar calculate its layout again.
template <class T>
static void Show(PropertyBinding<T>& property, const T& value) {
  if (property.Value() != value) property = value;
}
static bool Contains(const TopBarPreviewFacade::Currencies& currencies, ECurrencyType type) {
  return std::ranges::count(currencies, type) > 0;
}

// ---- Lifecycle

void TopCurrenciesViewModel::Initialize() {
  _topBar = The<TopBarPreviewFacade>();
  _topBar->OnOverrideTopBarCurrencies.Add(Engine::Bind<&Bar::HandleOverride>(this));
  _topBar->ResetCurrenciesFromCurrentUIState.Add(Engine::Bind<&Bar::HandleReset>(this));
  ListenWhileShown<&Bar::HandlePreview, &Bar::HandleCampaign, &Bar::HandleAlliance, &Bar::HandleEnergies>(this);
}

void TopCurrenciesViewModel::OnShow() {
  InitializableViewModel::OnShow();
  _topBar->ResetPreviews();
  _topBar->UpdateFromInventory();
  for (const Counter& counter : _counters) ShowValue(counter, true);
  UpdateEnergies();
  UpdateConfiguration();
  UpdateFlag();
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Bar::HandleState>(this));
}

void TopCurrenciesViewModel::OnHide() {
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Bar::HandleState>(this));
  InitializableViewModel::OnHide();
}

void TopCurrenciesViewModel::HandleFrame() {
  if (!IsShown()) return;
  UpdateSlots();
  UpdateEnergyTimers();
  UpdateTrophyPayout();
}

// ---- Which counters are shown

void TopCurrenciesViewModel::HandleState(const std::string& previous, const std::string& next, int32_t layer,
                                         const Engine::Any&) {
  const auto stays = [&](const StateTransition& transition) { return transition.Evaluate(previous, next, layer); };
  if (std::ranges::any_of(_bypassTopBarConfiguration, stays)) return;
  UpdateEnergies();
  UpdateConfiguration();
}

void TopCurrenciesViewModel::HandleOverride(const Currencies& currencies,
                                            const TopBarPreviewFacade::DynamicItems& items) {
  ActivateItems(currencies, items.value_or(std::vector<DynamicItem>()));
  for (const Counter& counter : _counters) {
    if (Contains(currencies, counter.Place)) ShowValue(counter, false);
  }
}

void TopCurrenciesViewModel::HandleReset() {
  UpdateEnergies();
  UpdateConfiguration();
}

void TopCurrenciesViewModel::HandleEnergies(const EnergyCacheReadyMessage&) {
  if (_awaitsWarEnergy) UpdateConfiguration();
}

void TopCurrenciesViewModel::UpdateConfiguration() {
  if (const auto held = _topBar->HeldPlaces()) return ActivateItems(held->Currencies, held->Items);
  ActivateItems(CurrenciesOfState(), {});
}

TopBarPreviewFacade::Currencies TopCurrenciesViewModel::CurrenciesOfState() const {
  bool isNamed = false;
  Currencies currencies;
  for (const TopBarItemsConfig& config : _topBarItemsConfiguration) {
    if (!config.IsAtAny()) continue;
    isNamed = true;
    currencies.insert(currencies.end(), config.ItemsToActivate.begin(), config.ItemsToActivate.end());
  }
  return isNamed ? currencies : _defaultConfiguration.ItemsToActivate;
}

void TopCurrenciesViewModel::ActivateItems(Currencies currencies, std::vector<DynamicItem> items) {
  ChooseStatBoost(currencies);
  for (const Counter& counter : _counters) {
    Show(this->*counter.IsShown, Contains(currencies, counter.Place) && (!counter.IsThere || counter.IsThere()));
  }
  _hasCampaignEnergy = Contains(currencies, ECurrencyType::CampaignEnergy);
  _hasWarEnergy = Contains(currencies, ECurrencyType::WarEnergy);
  _awaitsWarEnergy = false;
  if (_hasWarEnergy) AddWarEnergy(items);
  FillSlots(std::move(items));
  UpdateTrophyPayout();
}

// Popups over a screen of stat boosts keep the counter of that screen.
void TopCurrenciesViewModel::ChooseStatBoost(Currencies& currencies) {
  static constexpr ECurrencyType boosts[] = {ECurrencyType::StatBoostV1Arena, ECurrencyType::StatBoostV2AllianceWars};
  if (Contains(currencies, ECurrencyType::KeepCurrentStatBoostCurrency)) {
    std::erase_if(currencies, [](ECurrencyType type) { return std::ranges::count(boosts, type) > 0; });
    if (_lastStatBoost) currencies.push_back(*_lastStatBoost);
    return;
  }
  _lastStatBoost.reset();
  for (const ECurrencyType boost : boosts) {
    if (Contains(currencies, boost)) _lastStatBoost = boost;
  }
}

void TopCurrenciesViewModel::AddWarEnergy(std::vector<DynamicItem>& items) {
  const auto wars = The<AllianceWarsFacade>();
  if (wars && wars->GetWarEnergyPlayerItem() && wars->WarEnergy()) {
    items.push_back(
        {wars->WarEnergyId(), Engine::Bind(this, [this](const std::string&) { OnWarEnergyButtonPressed(); })});
  } else {
    _awaitsWarEnergy = true;
  }
}

static RollingValueContext AmountOf(const std::string& itemId) {
  const auto owned = itemId.empty() ? nullptr : The<InventoryFacade>()->GetItem(itemId);
  return {.Value = float(owned ? owned->Quantity : 0),
          .Cap = float(PlayerItemGameEnergy::GetGameEnergyCap(owned.get()))};
}

void TopCurrenciesViewModel::FillSlots(std::vector<DynamicItem> items) {
  items.resize(_materials.size());
  for (size_t i = 0; i < items.size(); ++i) {
    const MaterialSlot& slot = _slots[i];
    const std::string& id = items[i].ItemId;
    RollingValueContext amount = AmountOf(id);
    amount.SetImmediate = !id.empty();
    this->*slot.Text = amount;
    const auto item = id.empty() ? nullptr : The<GameItemFacade>()->GetGameItemById(id);
    if (item) Show(this->*slot.Icon, item);
    Show(this->*slot.IsShown, !id.empty());
    _materials[i] = std::move(items[i]);
  }
}

// ---- Their values

// Called each frame, because energies also refill by themselves, without a message.
void TopCurrenciesViewModel::UpdateSlots() {
  for (size_t i = 0; i < _materials.size(); ++i) {
    if (_materials[i].ItemId.empty()) continue;
    auto& text = this->*_slots[i].Text;
    const RollingValueContext amount = AmountOf(_materials[i].ItemId);
    if (text.Value().Value != amount.Value || text.Value().Cap != amount.Cap) text = amount;
  }
}

void TopCurrenciesViewModel::HandlePreview(const PreviewChangedMessage& message) {
  for (const UIRewardType type : message.ItemsList) {
    const auto counter = std::ranges::find(_counters, type, &Counter::Type);
    if (counter != std::end(_counters) && type != UIRewardType::Unknown) ShowValue(*counter, false);
    if (type == UIRewardType::CampaignEnergy || type == UIRewardType::WarEnergy) UpdateEnergies();
  }
}

void TopCurrenciesViewModel::ShowValue(const Counter& counter, bool isImmediate) {
  if (!counter.Pulse) return;  // the counter has no amount in the inventory
  const int32_t value = _topBar->Shown(counter.Type);
  const float before = counter.Whole ? float((this->*counter.Whole).Value()) : (this->*counter.Rolling).Value().Value;
  if (!isImmediate && before < float(value)) {
    this->*counter.Pulse = true;
    this->*counter.Pulse = false;
  }
  if (counter.Whole) {
    this->*counter.Whole = value;
  } else {
    this->*counter.Rolling = RollingValueContext{float(value), isImmediate};
  }
}

// "2/3": how often the selected chapter can still be completed.
static std::string ChallengeEnergyText() {
  const auto campaigns = The<CampaignBattleModeFacade>();
  const auto chapter = campaigns ? campaigns->SelectedChapter : nullptr;
  const auto item = chapter ? chapter->GameItem() : nullptr;
  return StringUtils::TryFormat("{0}/{1}", item ? chapter->ChallengeRemainingCompletions : 0,
                                item ? item->AllowedCompletions() : 0);
}

void TopCurrenciesViewModel::UpdateEnergies() {
  const Tokens& tokens = The<InventoryFacade>()->Token;
  BattleEnergiesManager& energies = _topBar->BattleEnergies;
  energies.UpdateCampaignEnergy(tokens.CampaignEnergyId, _topBar->CampaignEnergy(), _topBar->TotalCampaignEnergy());
  if (!energies.CampaignEnergyItem.IsCountingDown()) CampaignEnergy = energies.CampaignEnergyItem.Value();
  energies.UpdateWarEnergy(tokens.WarEnergyId, _topBar->WarEnergy(), _topBar->TotalWarEnergy());
  if (!energies.WarEnergyItem.IsCountingDown()) WarEnergy = energies.WarEnergyItem.Value();
  ChallengeEnergy = ChallengeEnergyText();
}

void TopCurrenciesViewModel::UpdateEnergyTimers() {
  BattleEnergiesManager& energies = _topBar->BattleEnergies;
  energies.UpdateEnergyTimer();
  if (_hasCampaignEnergy && energies.CampaignEnergyItem.IsCountingDown()) {
    Show(CampaignEnergy, energies.CampaignEnergyItem.Value());
  }
  Show(ShowWarEnergyTimer, _hasWarEnergy && energies.WarEnergyItem.IsCountingDown());
  if (ShowWarEnergyTimer) Show(WarEnergy, energies.WarEnergyItem.Value());
}

// Shown in the last hour before the player's league gives its payout, and only while nothing covers the home screen.
void TopCurrenciesViewModel::UpdateTrophyPayout() {
  static constexpr int64_t hour = 60 * 60 * 1000;
  std::optional<LeaguePayout> payout;
  if (EnableTrophies && UIManagerUtils::IsAtHomeScreenUIStateOnly()) {
    const auto leaderboards = The<LeaderboardFacade>();
    if (leaderboards->Initialized) {
      payout = leaderboards->GetPayoutTime(leaderboards->GetLeaderboardId(PlayerFeatureType::Leaderboards));
    }
  }
  const bool isPayoutNear = payout && !payout->IsClaimPeriod && payout->MillisecondsLeft <= hour;
  Show(ShowTrophyPayoutTimer, isPayoutNear);
  if (!isPayoutNear) return;
  const auto seconds = int32_t(std::max<int64_t>(payout->MillisecondsLeft, 0) / 1000);
  Show(TrophyPayoutTimer, TimeFormat::FormatTime(seconds, *The<LocalizationService>()));
}

void TopCurrenciesViewModel::UpdateFlag() {
  const auto alliance = The<AllianceFacade>()->PlayerItemAlliance;
  if (alliance) FlagSourceAndPaletteIds = alliance->AllianceFlagSourceAndPaletteAssetIds();
}

// ---- Taps

void TopCurrenciesViewModel::ShowWhereToGet(EStoreElement element, EStoreElement soldWith) {
  if (!The<ResourceSearchFacade>()->FindResources(element, 0)) The<ShopFacade>()->OpenStoreForElement(soldWith);
}
void TopCurrenciesViewModel::GoToTicketStore() {
  ShowWhereToGet(EStoreElement::NormalTicket, EStoreElement::NormalTicket);
}
void TopCurrenciesViewModel::GoToGoldenTicketStore() {
  ShowWhereToGet(EStoreElement::GoldenTicket, EStoreElement::NormalTicket);
}
void TopCurrenciesViewModel::GoToGemStore() { ShowWhereToGet(EStoreElement::Gem, EStoreElement::Gem); }
void TopCurrenciesViewModel::GoToGoldStore() { ShowWhereToGet(EStoreElement::Gold, EStoreElement::Gold); }

void TopCurrenciesViewModel::GoToBuyCampaignEnergyPopup() {
  OfferEnergy(The<InventoryFacade>()->Token.CampaignEnergyId);
}
void TopCurrenciesViewModel::OnWarEnergyButtonPressed() { OfferEnergy(The<AllianceWarsFacade>()->WarEnergyId()); }

void TopCurrenciesViewModel::ShowWhereToGet(std::string_view itemId) {
  The<ResourceSearchFacade>()->FindResources(FindResourcesContext{std::string(itemId)});
}
void TopCurrenciesViewModel::OnStatBoostV1ArenaButtonPressed() {
  ShowWhereToGet(Tokens::STAT_BOOST_V1_ARENA_MATERIAL_ID);
}
void TopCurrenciesViewModel::OnStatBoostV2AllianceWarsButtonPressed() {
  ShowWhereToGet(Tokens::STAT_BOOST_V2_ALLIANCE_WARS_MATERIAL_ID);
}
void TopCurrenciesViewModel::OnPromotionCreditsButtonPressed() { ShowWhereToGet(Tokens::PROMOTION_CREDIT_ID); }
void TopCurrenciesViewModel::OnFinePromotionCreditsButtonPressed() { ShowWhereToGet(Tokens::FINE_PROMOTION_CREDIT_ID); }
void TopCurrenciesViewModel::OnSuperiorPromotionCreditsButtonPressed() {
  ShowWhereToGet(Tokens::SUPERIOR_PROMOTION_CREDIT_ID);
}
void TopCurrenciesViewModel::OnWarCoinButtonPressed() { ShowWhereToGet(Tokens::WarCoinMaterialId); }

void TopCurrenciesViewModel::OnTrophyButtonPressed() {
  The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(PlayerFeatureType::Leaderboards);
}
void TopCurrenciesViewModel::OnMaskButtonPressed() {
  The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(PlayerFeatureType::ArenaTournaments);
}

void TopCurrenciesViewModel::PressMaterial(size_t slot) {
  const DynamicItem item = _materials[slot];  // a copy: the click may open a state that changes the counters
  if (item.ItemId.empty()) return;
  if (item.OnClick) return item.OnClick(item.ItemId);
  ShowWhereToGet(item.ItemId);
}

}  // namespace Quib
