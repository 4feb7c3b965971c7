#include "source/Features/AllianceWars/AllianceWarsAnalyticsController.h"

#include <cmath>

#include "engine/core/Text.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Analytics/ScreenContentBuilder.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/RegionFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Analytics::UIEvent;
using Kestrix::Analytics::Vocabulary::UIInteractionObjectCategory;
using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

static const InitializeInventoryFacade::Step _listen(100, [] {
  AllianceWarsAnalyticsController::Instance().SubscribeOnBeforeViewStateChange();
});

static void Track(const std::string& previousScreen, const char* screenName, const std::string& content,
                  UIEvent event) {
  event.ScreenName = screenName;
  event.ScreenCategory = "alliance";
  event.ScreenSubcategory = "alliance_war";
  event.InteractionType = UIInteractionType::Load();
  event.PreviousScreenId = previousScreen;
  event.ScreenContent = content;
  AnalyticsManager::TrackUI(event);
}
static UIEvent Store() {
  return {.ScreenId = "ALLIANCE_WARS_STORE",
          .ScreenType = UIScreenType::Screen(),
          .InteractionObject = "screen",
          .InteractionObjectCategory = UIInteractionObjectCategory::Display()};
}
static UIEvent Popup(const char* id, UIInteractionObjectCategory category) {
  return {.ScreenId = id,
          .ScreenType = UIScreenType::Popup(),
          .InteractionObject = "pop-up",
          .InteractionObjectCategory = std::move(category)};
}

// "skill_name_skill_node_buff_aw_attack" is "attack".
static std::string TypeOf(const BuffPool& buffPool) {
  static constexpr std::string_view start = "skill_name_skill_node_buff_aw_";
  const std::string& key = buffPool.BuffMap->NameLocKey;
  return key.starts_with(start) && key.size() > start.size() ? key.substr(start.size()) : key;
}

static std::string Share(int32_t part, int32_t whole) { return std::to_string(part) + "/" + std::to_string(whole); }

// ---- The map

static std::string MapOverview(EAllianceWarsPhase phase, const std::string& allianceId) {
  const Engine::Ref<AllianceWarsFacade> wars = ServiceLookup();
  const Engine::Ref<LocalizationService> texts = ServiceLookup();
  const auto war = wars->GetWarGroupStateInfo();
  const auto alliance = war ? war->GetWarGroupAlliance(allianceId) : nullptr;
  ScreenContentBuilder content;
  content.AddItem("alliance_id", allianceId);
  content.AddItem("alliance_name", alliance ? alliance->Name : "");
  content.AddItem("war_phase", texts->Localize(AllianceWarsEventData::GetPhaseLabelLocalizationKey(phase)));
  const auto map = wars->GetMapData(allianceId);
  for (const EWarZone zone : {EWarZone::Center, EWarZone::Top, EWarZone::Bottom, EWarZone::Left, EWarZone::Right}) {
    if (!map) break;
    const bool isPreparation = phase == EAllianceWarsPhase::Preparation;
    WarMapStateInfo::Count count =
        isPreparation ? map->GetTotalAssignedNodesByZone(zone) : map->GetTotalDefeatedTeamsByZone(zone);
    if (!isPreparation) count.Reached = count.Total - count.Reached;  // defeats that the zone can still take
    if (count == WarMapStateInfo::Count()) continue;
    content.AddItem("zone_" + std::to_string(int32_t(zone)), Share(count.Reached, count.Total));
  }
  return content.Build();
}

void AllianceWarsAnalyticsController::TrackMapOverviewUI(EAllianceWarsPhase phase,
                                                         const std::string& allianceId) const {
  Track(_previousState, "alliance_war_map_overview", MapOverview(phase, allianceId), Store());
}

// ---- The store

void AllianceWarsAnalyticsController::TrackStoreBuffDonationUI(const std::vector<Pool>& buffPools) const {
  ScreenContentBuilder content;
  content.AddItem("landing_tab", "attack_buffs").AddItem("available_tabs", "offers");
  for (const Pool& pool : buffPools) {
    const BuffUpgradeStatus status = pool->GetBuffUpgradeStatus();
    content.AddItem(TypeOf(*pool), Share(status.CurrentValue, status.MaxValue));
  }
  Track(_previousState, "alliance_war_upgrade_buff_selection", content.Build(), Store());
}

void AllianceWarsAnalyticsController::TrackStoreOffersUI(const std::vector<std::string>& productIds) const {
  ScreenContentBuilder content;
  content.AddItem("landing_tab", "offers").AddItem("available_tabs", "attack_buffs");
  content.AddMultipleValuesByItem("offers", productIds);
  Track(_previousState, "alliance_war_offers", content.Build(), Store());
}

// ---- A node's teams, and its buff

void AllianceWarsAnalyticsController::TrackAssignTeams(const WarNodeStateInfo& node) const {
  const Engine::Ref<AllianceWarsFacade> wars = ServiceLookup();
  const Engine::Ref<RegionFacade> regions = ServiceLookup();
  const auto event = wars->GetCurrentEventData();
  if (!node.Config || !event) return;
  const auto& regionIds = node.Config->WarMapConfig->RegionIdsByZone;
  const auto regionId = regionIds.find(node.Config->WarZone);
  const auto region = regionId == regionIds.end() ? nullptr : regions->GetRegion(regionId->second);
  const auto typeOf = [&event](const BuffBonusInfo& buff) {
    const auto pool = event->GetBuffCacheByAllianceId(buff.AllianceId)->GetDefenseBuffById(buff.BuffId);
    return pool ? TypeOf(*pool) : "";
  };
  const WarNodeBuffSet buffs = node.GetBuffSet(false);
  std::vector<std::string> received;
  for (const BuffBonusInfo& buff : buffs.ReceivedBuffs) received.push_back(typeOf(buff));
  ScreenContentBuilder content;
  content.AddItem("name",
                  Engine::ToLower((region ? region->Name() : "") + " " + Engine::EnumName(node.Config->NodeType)));
  content.AddItem("points", std::to_string(node.Config->TotalDefeatsPerNode()) + "+" +
                                std::to_string(node.Config->BonusBombsOnDestroy));
  content.AddItem("generates", typeOf(buffs.GeneratedBuff)).AddMultipleValuesByItem("receives", received);
  Track(_previousState, "alliance_war_assign_teams", content.Build(),
        Popup("ALLIANCE_WARS_PLAYER_NODE_POPUP", UIInteractionObjectCategory::Settings()));
}

// "15%ATK"
static std::string BonusOf(const BuffPool& pool, int32_t level, const char* attribute) {
  const float bonus = level < 0 ? 0 : pool.GetBuffByIndex(level).BuffMapSkill.ActiveSkillPowerBonus.ToFloat();
  return Engine::Any(std::round(bonus * 10'000) / 100).ToText() + "%" + attribute;
}

void AllianceWarsAnalyticsController::TrackUpgradeBuffsDonation(const BuffPool& buffPool,
                                                                const std::string& donation) const {
  static constexpr std::pair<const char*, const char*> attributes[] = {
      {"attack", "ATK"}, {"defense", "DEF"}, {"speed", "SPD"}, {"health", "HP"}};
  const std::string type = TypeOf(buffPool);
  const auto attribute =
      std::ranges::find_if(attributes, [&](const auto& entry) { return type.find(entry.first) != std::string::npos; });
  if (attribute == std::end(attributes)) return;
  ScreenContentBuilder content;
  content.AddItem("name", type);
  content.AddItem("current_buff", BonusOf(buffPool, buffPool.CurrentBuffIndex, attribute->second));
  content.AddItem("next_buff", BonusOf(buffPool, buffPool.CurrentBuffIndex + 1, attribute->second));
  content.AddItem("war_coins", donation);
  Track(_previousState, "alliance_war_upgrade_buffs_donation", content.Build(),
        Popup("ALLIANCE_WARS_UPGRADE_BUFF", UIInteractionObjectCategory::Display()));
}

}  // namespace Quib
