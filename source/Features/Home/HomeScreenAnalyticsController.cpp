#include "source/Features/Home/HomeScreenAnalyticsController.h"

#include "engine/core/DateTime.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Features/Missions/IdleMissionVaultController.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Analytics/ScreenContentBuilder.h"
#include "source/Game/Services/InitializeInventoryFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionObjectCategory;
using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

static const InitializeInventoryFacade::Step _listen(100, [] {
  HomeScreenAnalyticsController::Instance().SubscribeOnBeforeViewStateChange();
});

static std::string Badges() {
  const Engine::Ref<AllianceCheckInFacade> checkIns = ServiceLookup();
  const Engine::Ref<AllianceWarsFacade> wars = ServiceLookup();
  ScreenContentBuilder content;
  content.AddItem("alliance_notification_badge", checkIns ? checkIns->GetAnalyticsBadgeValue() : "");
  content.AddItem("show_icon", IdleMissionVaultController::GetVaultIconState());
  const auto war = wars ? wars->GetWarGroupStateInfo() : nullptr;
  if (war && war->Invasion) {
    content.AddItem("alliance_war_badge", std::to_string(war->Invasion->PlayerScore.Wins) + "vs" +
                                              std::to_string(war->Invasion->EnemyScore.Wins));
  }
  return content.Build();
}

void HomeScreenAnalyticsController::TrackHomeOnEnter() const {
  AnalyticsManager::TrackUI({.ScreenId = "HOME",
                             .ScreenName = "HOME",
                             .ScreenType = UIScreenType::Screen(),
                             .ScreenCategory = "home",
                             .ScreenSubcategory = "HOME",
                             .InteractionType = UIInteractionType::Load(),
                             .InteractionObject = "screen",
                             .PreviousScreenId = _previousState,
                             .InteractionObjectCategory = UIInteractionObjectCategory::Display(),
                             .ScreenContent = Badges()});
}

void HomeScreenAnalyticsController::TrackStoreTotem() {
  AnalyticsManager::Instance().SendAnalyticsEvent("store",
                                                  {{"action", "click_totem"},
                                                   {"user_id", AccountSystem::Instance().Owner()},
                                                   {"time", int64_t(Engine::Time::Utc().UnixSeconds() * 1000)}});
}

}  // namespace Quib
