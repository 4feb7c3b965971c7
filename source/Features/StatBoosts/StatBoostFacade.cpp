/*
 * Keeps the stat boost configuration and player info in step with the player's characters,
 * features and badges. The constructor hooks up the handlers and then requests the configuration
 * if a tab is available; otherwise a feature unlock can start the request. A response leads to
 * HandleState, which updates the unlocked groups and may schedule a refresh, while a failure
 * schedules a retry. Updates from the service reach the badges before this class raises its own
 * events. Upgrades and refunds go through the service, and a successful refund also changes the
 * local player info.
 */
#include "source/Features/StatBoosts/StatBoostFacade.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Tab = EStatBoostTabType;

static const InitializeInventoryFacade::Entry<StatBoostFacade> _entry(14);

// The retry comes ten minutes after a failure.
static constexpr int64_t _refreshAfterReset = 1000, _retryAfterFailure = 600'000;  // milliseconds

StatBoostFacade::StatBoostFacade(Engine::Ref<StatBoostServiceOnline> service,
                                 Engine::Ref<InventoryFacade> inventoryFacade,
                                 Engine::Ref<CharacterFacade> characterFacade,
                                 Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _service(std::move(service)),
      _inventoryFacade(std::move(inventoryFacade)),
      _characterFacade(std::move(characterFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  for (Tab tab : {Tab::StatBoostV1Arena, Tab::StatBoostV2AllianceWars}) _badges.try_emplace(tab, tab, _inventoryFacade);
  _service->OnUpdateConfig.Add(Engine::Bind<&StatBoostFacade::NotifyConfigUpdated>(this));
  _service->OnUpdatePlayerInfo.Add(Engine::Bind<&StatBoostFacade::NotifyPlayerInfoUpdated>(this));
  _service->OnOutdated.Add(Engine::Bind<&StatBoostFacade::GetStatBoostConfig>(this));
  _characterFacade->OnCharacterUnlocked.Add(Engine::Bind(this, [this](const auto&) { UpdateGroupsLockState(); }));
  Morvent::EventProxy::OnApplicationLostFocus.AddListener(Engine::Bind<&StatBoostFacade::PersistBadges>(this));
  Morvent::MessageRouter::AddListener<FeatureUnlockedMessage>(
      Engine::Bind<&StatBoostFacade::HandleFeatureUnlock>(this));
  if (std::ranges::any_of(_badges, [this](const auto& badge) { return IsAvailable(badge.first); })) {
    GetStatBoostConfig();
  }
}

void StatBoostFacade::HandleFeatureUnlock(const FeatureUnlockedMessage& message) {
  // Features that belong to no tab become InvalidType and start no request.
  if (StatBoostTabConfig::ConvertToStatBoostTabType(message.Feature) != Tab::InvalidType) GetStatBoostConfig();
}
bool StatBoostFacade::IsAvailable(Tab tabType) const {
  return _inventoryFacade->IsPlayerFeatureAvailable(StatBoostTabConfig::ConvertToStatBoostTabType(tabType));
}

// ---- Loading

void StatBoostFacade::GetStatBoostConfig() {
  // The exchange returns the old value, so a call while a request is under way ends here.
  // HandleState and HandleFailure both clear the flag; if it stayed set, every later request would
  // be blocked.
  if (std::exchange(_isRequestingConfig, true)) return;
  _service->RequestGet(Engine::Bind<&StatBoostFacade::HandleState>(this),
                       Engine::Bind<&StatBoostFacade::HandleFailure>(this));
}

void StatBoostFacade::HandleState(const std::shared_ptr<StatBoostConfig>&,
                                  const std::shared_ptr<StatBoostPlayerInfo>& playerInfo) {
  _isRequestingConfig = false;
  UpdateGroupsLockState();
  // A reset at INT64_MAX would overflow when the 1000 ms are added. The cap makes the sum exactly
  // INT64_MAX then, while a reset at 5000 leads to 6000.
  const int64_t reset = std::min(playerInfo->NextRefundCounterReset, INT64_MAX - _refreshAfterReset);  // may be never
  if (playerInfo->IsResetCounterSet) _refresh.Set(reset + _refreshAfterReset);
  OnStatBoostTabRefundCostUpdated.Raise();
}
void StatBoostFacade::HandleFailure() {
  _isRequestingConfig = false;
  _refresh.Set(_globalTimeFacade->ServerTime() + _retryAfterFailure);
  OnStatBoostTabRefundCostUpdated.Raise();
}

// A group is unlocked if the player has one of its characters.
void StatBoostFacade::UpdateGroupsLockState() {
  const auto config = GetConfig();
  if (!config) return;
  std::vector<std::string> unlocked;
  for (const auto& group : config->Groups) {
    if (_characterFacade->HasUnlockedAnyOfTheseCharacters(group->AffectedCharacters)) {
      unlocked.push_back(group->Identifier);
    }
  }
  _service->UpdateGroupsLockState(unlocked);
}

void StatBoostFacade::NotifyConfigUpdated() {
  // The badges get the configuration before the event, so a listener that asks for a badge value
  // finds it already passed on. Tabs that aren't available are left out.
  for (auto& [tab, badge] : _badges) {
    if (IsAvailable(tab)) badge.OnConfigUpdated(GetConfig());
  }
  OnConfigUpdated.Raise();
}

// ---- Upgrades and refunds

void StatBoostFacade::Upgrade(const std::vector<RecipeIngredient>& upgradeIngredients, const std::string& groupId,
                              const std::string& categoryId, int16_t currentLevel, int16_t targetLevel) {
  _service->Upgrade(upgradeIngredients, groupId, categoryId, currentLevel, targetLevel);
}
Battle::StatBoosts StatBoostFacade::GetCharacterBoosts(const std::string& characterId) const {
  const auto playerInfo = GetPlayerInfo();
  return playerInfo ? playerInfo->GetCharacterBoosts(characterId) : Battle::StatBoosts();
}

bool StatBoostFacade::IsRefundEnabledForTab(Tab tabType) const {
  const auto tab = GetConfig() ? GetConfig()->GetStatBoostTab(tabType) : nullptr;
  return tab && !tab->RefundCostCurve.IsEmpty();
}
bool StatBoostFacade::CanRefundTab(Tab tabType) const {
  return GetPlayerInfo() && GetPlayerInfo()->CanRefundTab(tabType);
}

std::optional<GIQuantifiedGameItemReference> StatBoostFacade::GetTabRefundCost(Tab tabType) const {
  const auto tab = GetConfig() ? GetConfig()->GetStatBoostTab(tabType) : nullptr;
  if (!tab) return std::nullopt;
  const auto& refunds = GetPlayerInfo()->RefundCounterByTab;
  const auto done = refunds.find(tab->Id);
  // A tab without a counter counts as never refunded and gets the price of step 0. The cost is
  // copied, so the result doesn't depend on the configuration staying alive.
  const auto* cost = tab->GetRefundCost(done == refunds.end() ? 0 : done->second);
  return cost ? std::optional(*cost) : std::nullopt;
}

void StatBoostFacade::RefundBoostCubes(const std::string& tabId, Engine::Callback<void(const Drops&)> onSuccess) {
  const auto mark = _refunds.Begin(tabId);
  if (!mark) return;  // the first refund has no response yet: a second one would cost the player the price for nothing
  auto handleRefund = [this, tabId, mark, onSuccess = std::move(onSuccess)](const Drops& drops) {
    // The counter goes up before the boosts are cleared, because ClearPlayerBoostsForTab raises
    // OnPlayerInfoUpdated, and its listeners then find the new refund count. The caller's callback
    // comes last, when the local state is complete.
    GetPlayerInfo()->IncreaseRefundCounterByTab(tabId);
    if (const auto tab = GetConfig()->GetStatBoostTabById(tabId)) ClearPlayerBoostsForTab(tab->StatBoostTabType);
    onSuccess(drops);
  };
  _service->RequestRefund(tabId, Engine::Bind(this, std::move(handleRefund)));
}

void StatBoostFacade::ClearPlayerBoostsForTab(Tab tabType) {
  if (const auto playerInfo = GetPlayerInfo()) playerInfo->ClearBoostsForTab(tabType);
  NotifyPlayerInfoUpdated();
}

// ---- Badges

int32_t StatBoostFacade::GetBadgeNotificationValue(Tab tabType) const {
  const auto badge = _badges.find(tabType);
  // The result is a flag, not a count. Without player info the last condition isn't evaluated,
  // which protects the dereference in it.
  return badge != _badges.end() && GetPlayerInfo() && badge->second.GetNotificationValue(*GetPlayerInfo()) ? 1 : 0;
}
void StatBoostFacade::MarkNotificationBadgeAsSeen(Tab tabType) {
  const auto badge = _badges.find(tabType);
  if (badge != _badges.end() && GetPlayerInfo()) badge->second.CopyPlayerInfoState(*GetPlayerInfo());
}
void StatBoostFacade::NotifyPlayerInfoUpdated() {
  // Each badge takes in the player info before the event goes out. Without player info the badges
  // stay as they are, but the event is still raised.
  for (const auto& [tab, badge] : _badges) MarkNotificationBadgeAsSeen(tab);
  OnPlayerInfoUpdated.Raise();
}
void StatBoostFacade::PersistBadges() {
  // Runs when the app loses focus, since it may be ended in the background without another chance
  // to save.
  for (const auto& [tab, badge] : _badges) {
    if (IsAvailable(tab)) badge.PersistBadgeState();
  }
}

}  // namespace Quib
