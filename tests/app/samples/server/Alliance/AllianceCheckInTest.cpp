// The events in which the members of an alliance check in each day.
#include "app/samples/server/Alliances.h"
#include "protocol/alliance_check_in.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AlliancePlayer.h"
#include "source/Features/Alliance/CheckIn/AllianceCheckInEventItemViewModel.h"
#include "source/Features/Alliance/CheckIn/AllianceCheckInRowViewModels.h"
#include "source/Features/Rewards/RewardSystemHelper.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Action = EAllianceCheckInActionState;
using State = EAllianceCheckInState;
using Rewards = GIItemDropEntity::List;

static constexpr int64_t _day = 24 * 60 * 60 * 1000;
static const char* const _list = "/allianceCheckIn/listByPlayer";

TEST(AllianceCheckInStateTest, TheStateCombinesCheckInAndClaim) {
  static constexpr State usual[3][3] = {{State::NothingToDo, State::CheckIn, State::Done},
                                        {State::Claim, State::ClaimAndCheckIn, State::Done},
                                        {State::Unknown, State::Unknown, State::Done}};
  static constexpr State atLast[3][3] = {{State::NothingToDo, State::CheckIn, State::Unknown},
                                         {State::Claim, State::ClaimAndCheckIn, State::Unknown},
                                         {State::DoneLastDay, State::DoneLastDay, State::DoneLastDay}};
  for (int32_t claim = 0; claim < 3; ++claim) {
    for (int32_t checkIn = 0; checkIn < 3; ++checkIn) {
      AllianceCheckInState state;
      state.ClaimState = Action(claim);
      state.CheckInState = Action(checkIn);
      EXPECT_EQ(state.CurrentAllianceCheckInState(), usual[claim][checkIn]) << claim << checkIn;
      state.IsLastDay = true;
      EXPECT_EQ(state.CurrentAllianceCheckInState(), atLast[claim][checkIn]) << claim << checkIn;
    }
  }
}

// ---- The alliance's progress

static AllianceCheckInEventInfo EventWith(const std::vector<int32_t>& milestones, int32_t checkIns) {
  Client::TAllianceCheckInEventAndState record;
  for (const int32_t target : milestones) {
    auto& milestone = record.EventConfig->Milestones.emplace_back();
    milestone.Milestone = target;
    for (const int32_t part : {1, target}) {  // of the same item: the player sees their sum
      Client::TItemDrop& drop = milestone.Reward.emplace_back();
      drop.ItemId = "gold";
      drop.Amount = part;
    }
  }
  std::vector<Client::TAllianceCheckInPlayerCheckIn> members(30);
  for (int32_t i = 0; i < 30; ++i) members[size_t(i)].HasCheckedIn = i >= 30 - checkIns;
  record.EventState->CheckInPlayersYesterday = members;
  return AllianceCheckInEventInfo(record);
}

struct Progress {
  std::vector<int32_t> Milestones;
  int32_t CheckIns, Reached;
  float Inside, Total;
  size_t Rewards;
};

TEST(AllianceCheckInEventTest, CheckInsReachMilestones) {
  static const Progress all[] = {
      {{5, 10, 20}, 0, 0, 0, 0, 0},
      {{5, 10, 20}, 4, 0, 0.8f, 0.2f, 0},
      {{5, 10, 20}, 5, 5, 0, 0.25f, 1},
      {{5, 10, 20}, 12, 10, 0.2f, 0.6f, 2},
      {{5, 10, 20}, 30, 20, 1, 1.5f, 3},
      {{5, 5, 20}, 5, 5, 0, 0.25f, 2},
      {{}, 3, 0, 0, 0, 0},
  };
  for (const Progress& expected : all) {
    SCOPED_TRACE(expected.CheckIns);
    const AllianceCheckInEventInfo event = EventWith(expected.Milestones, expected.CheckIns);
    const AllianceCheckInMilestone* reached = event.GetCurrentMilestone(true);
    EXPECT_EQ(reached ? reached->Milestone : 0, expected.Reached);
    EXPECT_EQ(event.HasReachedMinMilestone(true), expected.Reached > 0 || expected.Milestones.empty());
    EXPECT_FLOAT_EQ(event.GetCurrentProgressInsideMilestoneNormalized(true), expected.Inside);
    EXPECT_FLOAT_EQ(event.GetTotalCheckInProgressNormalized(true), expected.Total);
    EXPECT_EQ(event.GetRewardsToBeReceived().size(), expected.Rewards);
    EXPECT_EQ(event.AllianceCheckInState.Yesterday.Members.front().HasCheckedIn, expected.CheckIns > 0);
  }
}

// ---- Check-ins and claims

struct AllianceCheckInTest : StartedGame {
  void SetUp() override {
    Server.SetTime(Server.Time() / _day * _day + _day / 2);
    Start();
    ASSERT_TRUE(GoHome());
    Alliance()->CreateAlliance({.Name = "Owls"}, {}, {});
    ASSERT_TRUE(Until([] { return !Own()->EventsList().empty(); }));
  }
  static Engine::Ref<AllianceCheckInFacade> Own() { return Locator().Resolve<AllianceCheckInFacade>(); }
  static Engine::Ref<AllianceFacade> Alliance() { return Locator().Resolve<AllianceFacade>(); }
  static std::shared_ptr<AllianceCheckInEventInfo> Event() { return Own()->EventsList().at(0); }
  static State Now() { return Event()->AllianceCheckInState.CurrentAllianceCheckInState(); }
  bool Until(std::function<bool()> holds) { return App->FramesUntil(std::move(holds)); }

  // Checks in or claims. Returns the rewards that are shown before the server's response.
  static Rewards Act() {
    Rewards shown;
    Own()->ClaimOrCheckIn(Event()->Id, [&shown](const Rewards& rewards) { shown = rewards; });
    return shown;
  }
  bool Settles() {  // waits for the event's state from the server
    bool isReported = false;
    const Engine::Callback<void(const AllianceCheckInFacade::Event&)> listener = [&isReported](const auto&) {
      isReported = true;
    };
    Own()->OnEventStateUpdated.Add(listener);
    const bool settles = Until([&isReported] { return isReported; });
    Own()->OnEventStateUpdated.Remove(listener);
    return settles;
  }
  bool WaitForNextDay() {
    Server.AdvanceTime(_day);
    Own()->RequestEventState(Event()->Id);
    return Settles();
  }
};

TEST_F(AllianceCheckInTest, ACheckInShowsAtOnceAndIsRewardedTheNextDay) {
  EXPECT_EQ(Now(), State::CheckIn);
  EXPECT_EQ(Own()->GetAnalyticsBadgeValue(), "checkin");
  EXPECT_TRUE(Act().empty());
  EXPECT_EQ(Now(), State::Done);
  EXPECT_EQ(Event()->GetCheckInsCount(false), 1);
  ASSERT_TRUE(Settles());
  EXPECT_EQ(Now(), State::Done);

  ASSERT_TRUE(WaitForNextDay());
  EXPECT_EQ(Now(), State::ClaimAndCheckIn);
  EXPECT_EQ(Own()->GetAnalyticsBadgeValue(), "claim");
  const Rewards shown = Act();
  ASSERT_EQ(shown.size(), 1);
  EXPECT_EQ(shown[0]->Amount, 50);
  EXPECT_EQ(Now(), State::Done);
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(Event()->AllianceCheckInState.HasClaimedRewards());
  EXPECT_EQ(Event()->AllianceCheckInState.Today.Members.at(0).CheckInDaysInARow, 2);
}

TEST_F(AllianceCheckInTest, ARefusedCheckInIsUndone) {
  bool isRefused = false;
  Own()->OnClaimOrCheckInError.Add([&isRefused] { isRefused = true; });
  Server.Refuse("/allianceCheckIn/claimAndCheckIn", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  Act();
  EXPECT_EQ(Now(), State::Done);
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(isRefused);
  EXPECT_EQ(Now(), State::CheckIn);
}

TEST_F(AllianceCheckInTest, AnOldResponseDoesNotOfferAFinishedCheckInAgain) {
  const auto known = Event();
  std::set<State> shown;
  Own()->OnEventsUpdated.Add([&shown](const auto&) { shown.insert(Now()); });
  Own()->OnEventStateUpdated.Add([&shown](const auto&) { shown.insert(Now()); });
  Own()->GetCheckInEvents(true);
  Own()->RequestEventState(known->Id);
  Act();
  ASSERT_TRUE(WaitForResponses());
  EXPECT_EQ(shown, std::set{State::Done});
  EXPECT_NE(Event(), known);
}

TEST_F(AllianceCheckInTest, EventsAreRequestedRarelyAndRemovedWithTheAlliance) {
  const int32_t before = Server.Count(_list);
  auto isRequested = [&](int32_t times) {
    Own()->GetCheckInEvents(false);
    return Until([&] { return Server.Count(_list) == before + times; });
  };
  EXPECT_TRUE(isRequested(0));
  Own()->GetCheckInEvents(true);
  EXPECT_TRUE(isRequested(1));
  Play(31);
  EXPECT_TRUE(isRequested(2));

  Alliance()->LeaveDisbandAlliance({});
  EXPECT_TRUE(Until([] { return Own()->EventsList().empty(); }));
  EXPECT_EQ(Own()->GetShortestEventOrStateRefreshTime(), -1);
  Own()->GetCheckInEvents(true);
  Play(1);
  EXPECT_EQ(Server.Count(_list), before + 2);
}

TEST_F(AllianceCheckInTest, NoCheckInIsExpectedAfterLeavingOnAnotherDevice) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::OwnAlliance(call).Facts.Players.clear();
    auto& membership = call.Player().Of<Samples::Membership>();
    membership.AllianceId.clear();
    membership.State = Client::TEStateInAlliance::LEFT;
  });
  Alliance()->RequestRefreshedAlliance();
  ASSERT_TRUE(Until([] { return !Alliance()->IsPlayerInAlliance(); }));
  // Otherwise the house's timer would run out again and again from midnight on.
  EXPECT_EQ(Own()->GetShortestEventOrStateRefreshTime(), -1);
}

TEST_F(AllianceCheckInTest, ClosingThePopupReloadsAnOutdatedState) {
  EXPECT_NEAR(Own()->GetShortestEventOrStateRefreshTime(), _day / 2 / 1000, 60);  // until the next day
  const char* const state = "/allianceCheckIn/getState";
  for (const int32_t seconds : {5, 12}) {
    Event()->UpdateState(Event()->AllianceCheckInState);
    Own()->OpenAllianceCheckInEventInfoPopup(Event(), "HOME");
    ASSERT_TRUE(Shows("ALLIANCE_CHECK_IN_POPUP"));
    Play(seconds);
    Own()->CloseAllianceCheckInPopup();
    EXPECT_TRUE(Until([] { return !Shows("ALLIANCE_CHECK_IN_POPUP"); }));
    if (seconds > 10) EXPECT_TRUE(Until([&] { return Server.Count(state) > 0; }));
    Play(1);
    EXPECT_EQ(Server.Count(state), seconds > 10 ? 1 : 0);
  }
}

// ---- Screens

struct AllianceCheckInScreenTest : AllianceCheckInTest {
  Engine::Ref<AllianceCheckInPopupViewModel> Popup;
  void SetUp() override {
    AllianceCheckInTest::SetUp();
    Popup = Make<AllianceCheckInPopupViewModel>();
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const std::string& previous, const std::string& next, int32_t, const Engine::Any& context) {
          if (previous == "ALLIANCE_CHECK_IN_POPUP") Popup->OnHide();
          if (next == "ALLIANCE_CHECK_IN_POPUP") Show(Popup, context);
        });
  }
  template <class T>
  static Engine::Ref<T> Make() {
    return Engine::SceneObject::Create("part").Add<T>();
  }
  template <class T>
  static void Show(const Engine::Ref<T>& part, const Engine::Any& data) {
    part->SetData(data);
    part->OnShow();
  }
  static void Open() { Own()->OpenAllianceCheckInEventInfoPopup(Event(), "HOME"); }
  std::string Steps() const {  // the steps of the ladder, as their rows show them
    std::string steps;
    const auto row = Make<AllianceCheckInMilestoneItemViewModel>();
    for (const auto& step : Popup->Milestones.Value()) {
      Show(row, step);
      steps += std::to_string(row->Milestone) + (row->IsReached ? " reached" : "") + (row->IsCurrent ? " now" : "") +
               (row->RewardsClaimed ? " claimed" : "") + (row->IsLastMilestone ? " last" : "") + ", ";
    }
    return steps;
  }
};

TEST_F(AllianceCheckInScreenTest, ACheckInIsShownAndItsRewardTheNextDay) {
  Open();
  EXPECT_TRUE(Popup->ShowCheckInButton);
  EXPECT_EQ(Steps(), "10 last, 3, 1, ");
  Popup->OnClaimOrCheckInPopup();
  EXPECT_TRUE(Popup->ShowCheckInClockAnimation);
  EXPECT_FALSE(Popup->ShowCheckInButton);
  EXPECT_TRUE(Popup->CheckInList->at(0).HasCheckedIn);
  ASSERT_TRUE(Settles());
  EXPECT_TRUE(Popup->ShowCheckInClockAnimation);
  Play(4);
  EXPECT_FALSE(Popup->ShowCheckInClockAnimation);
  EXPECT_TRUE(Popup->ShowRefreshTimer);
  EXPECT_EQ(Steps(), "10 last, 3, 1 reached now, ");

  ASSERT_TRUE(WaitForNextDay());
  EXPECT_TRUE(Popup->ShowYesterday && Popup->ShowClaimCheckInButton && Popup->ShowGreenFeedbacks);
  EXPECT_EQ(Popup->ProgressBarColorIndex.Value(), 0);
  Popup->OnClaimOrCheckInPopup();
  const Engine::Any context = UIManagerUtils::GetContextForState("REWARD_SYSTEM_POPUP");
  const auto* rewards = context.As<RewardSystemData>();
  ASSERT_TRUE(rewards);
  ASSERT_TRUE(Until([] { return Event()->AllianceCheckInState.HasClaimedRewards(); }));
  rewards->RewardsProcessed();
  EXPECT_TRUE(Popup->ShowCheckInClockAnimation);
  EXPECT_FALSE(Popup->ShowYesterday || Popup->CheckInList->at(0).HasCheckedIn);
  Popup->TrySkipAnimation();
  EXPECT_TRUE(Popup->CheckInList->at(0).HasCheckedIn);
  EXPECT_TRUE(Popup->CanSwapDays);
  Popup->TrySwapToYesterday();
  EXPECT_EQ(Steps(), "10 last, 3, 1 reached now claimed, ");
}

TEST_F(AllianceCheckInScreenTest, AnEventThatEndsClosesItsPopup) {
  Open();
  EXPECT_TRUE(Popup->ShowEndTimer);
  Popup->OnHide();
  Server.AdvanceTime(20 * _day);
  Own()->GetCheckInEvents(true);  // the response contains the time
  const auto time = Locator().Resolve<GlobalTimeFacade>();
  ASSERT_TRUE(Until([&, end = Event()->EndDate] { return time->ServerTime() > end; }));
  Popup->OnShow();
  EXPECT_TRUE(Until([] { return !Shows("ALLIANCE_CHECK_IN_POPUP"); }));
}

TEST_F(AllianceCheckInScreenTest, RowsShowEventsAndMembers) {
  const auto item = Make<AllianceCheckInEventItemViewModel>();
  Show(item, Event());
  EXPECT_TRUE(item->ActionPending);
  EXPECT_EQ(item->CheckInProgressLabel, "0/10");
  Act();
  EXPECT_FALSE(item->ActionPending);
  EXPECT_EQ(item->CheckInProgressLabel, "1/10");
  EXPECT_FLOAT_EQ(item->CheckInProgress, 0.1f);

  const auto row = Make<AllianceCheckInMemberViewModel>();
  Show(row, Event()->AllianceCheckInState.Today.Members.at(0));
  EXPECT_EQ(row->MemberName, Alliance()->PlayerItemAlliance->Players.at(0)->Name);
  EXPECT_EQ(row->DaysInARow, "Days in a row: 1");
  Show(row, {});
  EXPECT_EQ(row->MemberName, "");
  EXPECT_EQ(row->MemberNameAlpha, 0.5f);
}

}  // namespace
}  // namespace Quib
