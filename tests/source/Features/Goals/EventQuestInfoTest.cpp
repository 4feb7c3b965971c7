#include "source/Features/Goals/EventQuestInfo.h"

#include <gtest/gtest.h>

#include "protocol/game_models.h"
#include "protocol/quests.h"
#include "source/Features/Goals/EventQuestServiceOnline.h"
#include "source/Features/Goals/GIEventQuestTabInfo.h"
#include "source/Features/Goals/QuestResponseCache.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/ModelList.h"
#include "tests/support/OwnedItems.h"

namespace Quib {
namespace {

using enum EGoalQuestState;
using Quests = EventQuestInfo::Quests;

std::shared_ptr<DailyGoalOrQuestInfo> Quest(const std::string& id, EGoalQuestState state, int64_t total = 1,
                                            int64_t current = 0, int32_t priority = 0) {
  auto quest = std::make_shared<DailyGoalOrQuestInfo>(EGoalQuestType::EventQuestItem);
  quest->UniqueId = quest->TitleText = id;
  quest->State = state;
  quest->TotalProgress = total;
  quest->CurrentProgress = current;
  quest->Priority = priority;
  return quest;
}

std::string Order(const Quests& quests, bool isBattlePass) {
  Client::TQuestLiveOpsEvent record;
  for (const auto& quest : quests) record.RelatedQuests.push_back(quest->UniqueId);
  EventQuestInfo event(record);
  event.UpdateRelatedQuestsReferences(quests, isBattlePass, false);
  std::string order;
  for (const auto& quest : event.RelatedQuests) order += quest->UniqueId;
  return order;
}

TEST(EventQuestInfo, MilestonesAreOrderedByPointsAndQuestsByState) {
  const Quests milestones{Quest("a", Claimed, 10), Quest("c", Claimable, 30), Quest("b", Available, 20)};
  EXPECT_EQ(Order(milestones, true), "abc");
  EXPECT_EQ(Order(milestones, false), "cba");
  EXPECT_EQ(Order({Quest("a", Available, 4, 1), Quest("b", Available, 4, 3), Quest("D", Available, 4, 3),
                   Quest("c", Available, 4, 0, -1)},
                  false),
            "cDba");
}

TEST(EventQuestInfo, ClaimableMilestonesDependOnThePremiumStatus) {
  const auto statesOf = [](const EventQuestInfo& event) {
    return std::vector{event.LastClaimableQuestIndex, event.NextAvailableQuestIndex, event.LastCompletedQuestIndex,
                       event.CountBPClaimedQuests};
  };
  const struct {
    std::vector<EGoalQuestState> States;
    bool IsPremium;
    std::vector<int32_t> Before, AfterClaimAll;
  } cases[] = {
      {{Claimed, PremiumClaimable, Claimable, Available, Available}, false, {2, 3, 2, 2}, {-1, 3, 2, 3}},
      {{Claimed, PremiumClaimable, Claimable, Available, Available}, true, {2, 3, 2, 2}, {-1, 3, 2, 3}},
      {{Claimed, PremiumClaimable, Available}, false, {-1, 2, 1, 2}, {-1, 2, 1, 2}},
      {{Claimed, PremiumClaimable, Available}, true, {1, 2, 1, 2}, {-1, 2, 1, 2}},
      {{Claimed, Claimed}, false, {-1, -1, 1, 2}, {-1, -1, 1, 2}},
      {{Available}, false, {-1, 0, -1, 0}, {-1, 0, -1, 0}},
      {{}, false, {-1, -1, -1, 0}, {-1, -1, -1, 0}},
  };
  for (const auto& one : cases) {
    Client::TQuestLiveOpsEvent record;
    Quests quests;
    for (const EGoalQuestState state : one.States) {
      const auto points = int64_t(quests.size());
      quests.push_back(Quest(std::to_string(points), state, points));
      record.RelatedQuests.push_back(quests.back()->UniqueId);
    }
    EventQuestInfo event(record);
    event.UpdateRelatedQuestsReferences(quests, true, one.IsPremium);
    EXPECT_EQ(statesOf(event), one.Before);
    event.ClaimAll(one.IsPremium);
    EXPECT_EQ(statesOf(event), one.AfterClaimAll);
  }
}

struct EventQuestsTest : OwnedItemsTest {
  StoreService Store{Services, Catalogue, Inventory};
  EventQuestServiceOnline Service{Services, Catalogue, Inventory, Store};
  Client::TGetQuestsResponse Response;

  Client::TQuest& AddQuest(const std::string& id, Client::TEQuestState state, int32_t priority) {
    Client::TQuest& quest = Response.EventQuests.emplace_back();
    quest.Id = quest.Config->Title = id;
    quest.Config->Priority = priority;
    quest.Progress->State = state;
    return quest;
  }
  std::string Quests() {
    std::string ids;
    for (const auto& quest : Service.GetQuestsCached(false)) ids += quest->UniqueId + " ";
    return ids;
  }
};

TEST_F(EventQuestsTest, AFollowingQuestReplacesAFinishedOne) {
  using enum Client::TEQuestState;
  auto& event = Response.EventQuestsEvents.emplace_back();
  event.Id = "event";
  event.EndDate = INT64_MAX;
  event.RelatedQuests = {"a", "b", "c", "d"};
  AddQuest("a", AVAILABLE, 1);
  AddQuest("b", AVAILABLE, 1);  // with the same priority as "a": both are listed
  AddQuest("stranger", AVAILABLE, 1);
  Response.EventQuests.emplace_back().Id = "d";  // its configuration is missing
  Service.OnGetEventQuestResponse(Response);
  EXPECT_EQ(Quests(), "a b ");
  const auto first = Service.GetQuestsCached(false)[0];
  Response.EventQuests[0].Progress->State = COMPLETED;
  AddQuest("c", AVAILABLE, 1);
  AddQuest("d", AVAILABLE, 2);
  Service.OnGetEventQuestResponse(Response);
  EXPECT_EQ(Quests(), "c b d ");
  EXPECT_EQ(Service.GetQuestsCached(false)[0], first);
  Response.EventQuestsEvents.clear();
  Service.OnGetEventQuestResponse(Response);
  EXPECT_EQ(Quests(), "");
}

TEST(QuestResponseCache, AQuestKnownOnlyByItsProgressIsFilledInLater) {
  QuestResponseCache cache;
  for (const char* title : {"", "wood"}) {
    Client::TGetQuestsResponse response;
    Client::TQuest& quest = response.EventQuests.emplace_back();
    quest.Id = "a";
    quest.Progress->State = Client::TEQuestState::AVAILABLE;
    if (*title) quest.Config->Title = title;
    cache.UpdateCachedResponse(response);
  }
  EXPECT_EQ(cache.GetQuest("a")->Config->Title, "wood");
}

TEST(EventQuestTabs, WithoutTabsOfTheServerThereIsOneForAllEvents) {
  const auto tabsOf = [](const std::shared_ptr<Client::TListModelsResponse>& response) {
    return ModelList::Read(response).OfType(GameItemType::EventQuestsTab);
  };
  auto response = std::make_shared<Client::TListModelsResponse>();
  EXPECT_TRUE(tabsOf(response).empty());
  response->ListEventQuestTabsResponse = Client::TListEventQuestTabsResponse();
  ASSERT_EQ(tabsOf(response).size(), 1u);
  EXPECT_EQ(tabsOf(response)[0]->Id(), "event_quests_tab");
  response->ListEventQuestTabsResponse->EventQuestTabs.emplace_back().Id = "events";
  ASSERT_EQ(tabsOf(response).size(), 1u);
  EXPECT_EQ(tabsOf(response)[0]->Id(), "events");
}

}  // namespace
}  // namespace Quib
