// From home to a battle and back, by taps.
#include <random>
#include <set>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Inventory.h"
#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"
#include "protocol/campaign_progress.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Campaign/Chapters/CampaignCardViewModel.h"
#include "source/Features/Campaign/ECampaignGroupFlags.h"
#include "source/Features/Campaign/Stages/ActButtonViewModel.h"
#include "source/Features/Campaign/Stages/BottomCampaignStageViewModel.h"
#include "source/Features/Campaign/Stages/CampaignResourceGatedButtonViewModel.h"
#include "source/Features/Campaign/Stages/CampaignStageViewModel.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Features/Rewards/StageRewards.h"
#include "source/Features/Store/Cards/StoreCardViewModel.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SilentEventApi.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

constexpr const char* _rewardTables = "/infobutton/listHashInfo";

struct CampaignScreensTest : PlayedModes {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + Hour)); }

  // Opens the list as the houses at home do, and continues by taps.
  void Open(ECampaignGroupFlags group, const std::vector<std::string>& taps = {}) {
    UIManager::Instance().ChangeState("GAME_MODES", group);
    for (const std::string& target : taps) {
      ASSERT_TRUE(App->FramesUntil([&target] { return CanTap(target); })) << target << ": " << Texts();
      Wait(1);
      Tap(target);
    }
    Wait(1);
  }
  // Taps "Battle", selects a team and fights to the end. Then returns to the screen with that button.
  bool Fight(const std::function<void()>& dwell = [] {}) {  // called on the end screen
    Tap("Battle");
    Wait(1);
    ModePlayer::ChooseTeam();
    if (!UntilEnd()) return false;
    dwell();
    Locator().Resolve<EndMatchFacade>()->LeaveBattleToBeforeTeamSelection();
    const auto queue = Locator().Resolve<QueueService>();
    return App->FramesUntil([queue] {
      return State() == GameState::Home && !Shows("LOADING_01") &&
             !queue->QueueContainsCommand<GoToBeforeTeamSelectionCommand>();
    });
  }
  static std::string Opening() {  // the stage whose unlocking is being shown
    std::string titles;
    for (const auto* card : Engine::Scenes::FindAll<CampaignStageViewModel>()) {
      if (card->RecentlyUnlocked) titles += card->Title;
    }
    return titles;
  }
  static bool IsStill() {  // a battle can begin, and no card is loading
    const auto cards = Engine::Scenes::FindAll<CampaignStageViewModel>();
    return CanTap("Battle") &&
           std::ranges::none_of(cards, [](const auto* card) { return card->ShowRewardsLoadingWheel.Value(); });
  }
  static std::string Energies() {  // at the top of the screen
    const auto places = The<TopBarPreviewFacade>()->HeldPlaces();
    std::string names;
    if (!places) return names;
    for (const ECurrencyType place : places->Currencies) names += Engine::EnumName(place) + " ";
    for (const auto& item : places->Items) names += item.ItemId + " ";
    return names;
  }
};

TEST_F(CampaignScreensTest, AfterAVictoryTheNextStageIsSeenToUnlock) {
  const int32_t requestCount = Server.Count(_rewardTables);
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  EXPECT_LE(Server.Count(_rewardTables), requestCount + 1);  // one call for all twelve stages
  EXPECT_TRUE(CanRead("0/12") && CanRead("Battle 1: earn 1/3 stars")) << Texts();
  EXPECT_EQ(Energies(), "Gem CampaignEnergy ");
  ASSERT_TRUE(Fight());
  Wait(0.5);
  EXPECT_EQ(Opening(), "Battle 2");
  Wait(2);
  EXPECT_TRUE(CanRead("1/12") && CanTap("Win") && CanTap("Battle")) << Texts();
  EXPECT_FALSE(CanRead("Battle 1: earn 1/3 stars"));
  ASSERT_TRUE(Fight());
  Wait(2);
  EXPECT_TRUE(CanRead("Battle 2") && CanRead("Battle 3") && !CanRead("Battle 1")) << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanRead("6/39")) << Texts();
  PressBackKey();
  Wait();
  PressBackKey();
  Wait();
  EXPECT_TRUE(IsHome());
  EXPECT_EQ(Energies(), "");
}

TEST_F(CampaignScreensTest, AChapterThatDisappearsOnceWonLeadsBack) {
  const auto hideTheWon = [](Client::TCampaignInfo& campaign) {
    for (Client::TChapterInfo& chapter : campaign.ChaptersInfo) {
      if (chapter.ChapterId != "chapter_peaks" || chapter.EarnedStars == 0) continue;
      chapter.Enabled->Enabled = false;
      chapter.Enabled->LockReasonList = std::vector{Client::TELockReason::DISAPPEAR_AFTER_COMPLETION};
    }
  };
  Server.AlterResponses([hideTheWon](Client::TBase& record) {
    if (auto* response = dynamic_cast<Client::TGetCampaignInfoResponse*>(&record)) hideTheWon(*response->CampaignInfo);
    auto* all = dynamic_cast<Client::TListCampaignInfoResponse*>(&record);
    if (!all) return;
    for (Client::TCampaignInfo& campaign : all->CampaignInfo) hideTheWon(campaign);
  });
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  ASSERT_TRUE(Fight());
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("CHAPTERS") && !CanRead("THE PEAKS"); })) << Texts();
  for (const char* state : {"GAME_MODES", "HOME"}) {
    Wait();
    PressBackKey();
    EXPECT_TRUE(App->FramesUntil([&] { return CanSee(state); })) << state << Texts();
  }
}

TEST_F(CampaignScreensTest, AnOfferAppearsTogetherWithTheCampaigns) {
  Touch("BATTLE");
  ASSERT_TRUE(App->FramesUntil([] { return !Engine::Scenes::FindAll<StoreCardViewModel>().empty(); }));
  EXPECT_EQ(Engine::Scenes::FindAll<CampaignCardViewModel>().size(), 2u);
}

TEST_F(CampaignScreensTest, AnExpiredOfferIsReplacedByTheNextOne) {
  ASSERT_TRUE(Begin(Midnight + Day - Minute));
  Open(ECampaignGroupFlags::Fixed);
  ASSERT_TRUE(CanRead("Storm is here!")) << Texts();
  Server.InjectFault("/liveops/", Fault::Refused, 100);  // the game doesn't learn that the event has ended
  Play(62);
  EXPECT_FALSE(CanRead("Storm is here!") || CanRead("00s")) << Texts();
  EXPECT_EQ(Engine::Scenes::FindAll<StoreCardViewModel>().size(), 1u);
}

TEST_F(CampaignScreensTest, AnOfferThatStaysIsTrackedOnlyOnce) {
  Kestrix::Analytics::RecordingEventApi events;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi = events;
  const auto isSeen = [&events] { return events.TakeTracked().find("store_product_impression") != std::string::npos; };
  Open(ECampaignGroupFlags::Fixed);
  ASSERT_TRUE(CanRead("Storm is here!")) << Texts();
  EXPECT_TRUE(isSeen());
  The<ShopFacade>()->UpdateStoreContext();  // as after each purchase
  Wait();
  EXPECT_FALSE(isSeen());
  EXPECT_TRUE(CanRead("Storm is here!"));
  GoHome();
  Open(ECampaignGroupFlags::Fixed);
  EXPECT_TRUE(isSeen());
}

TEST_F(CampaignScreensTest, AnActsBadgeDisappearsOnceItsStagesAreShown) {
  const auto badges = [] {
    std::string badges;
    for (const auto* act : Engine::Scenes::FindAll<ActButtonViewModel>()) {
      badges += act->Name.Value() + (act->NotificationBadge->empty() ? " " : "! ");
    }
    return badges;
  };
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH"});
  Tap("THE PEAKS");
  EXPECT_TRUE(App->FramesUntil([&] { return badges() == "act_peaks! act_glacier "; })) << badges();
  EXPECT_TRUE(App->FramesUntil([&] { return badges() == "act_peaks act_glacier "; })) << badges();
}

TEST_F(CampaignScreensTest, ALockedActNamesTheRequiredPlayerLevel) {
  Client::TAct record;
  record.Id = record.Name = "act_glacier";
  record.RequiredPlayerLevel = 70;
  record.LevelRequirement->MinLevel = 90;
  The<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIAct>(record));
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  EXPECT_TRUE(CanRead("Reach level 70") && CanRead("Beat act 1 first.")) << Texts();
}

TEST_F(CampaignScreensTest, AStageThatNeverResetsShowsNoCountdown) {
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  EXPECT_TRUE(CanRead("New wins in")) << Texts();
  for (const auto& campaign : The<CampaignBattleModeFacade>()->Campaigns()) {
    campaign->NextResetTime = 0;
    Morvent::MessageRouter::RaiseMessage(CampaignUpdatedMessage{campaign});
  }
  Wait(1);
  EXPECT_FALSE(CanRead("New wins in")) << Texts();
}

TEST_F(CampaignScreensTest, AutoWinsNeedAllStarsAndMoreWinsCostGems) {
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS", "Switch"});
  EXPECT_TRUE(CanSee("AUTO_WIN_MESSAGE_POPUP"));
  Tap("OK");
  Wait();
  EXPECT_TRUE(CanTap("Battle"));
  ASSERT_TRUE(Fight());
  Wait(2);
  const int32_t gems = Has("gems");
  Tap("Win");
  Wait(1);
  Tap("Win");  // all wins allowed today
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Continue"); }));
  Wait(1);
  Tap("Continue");
  Wait(1);
  EXPECT_TRUE(CanRead("0/5 wins left")) << Texts();
  Tap("More wins");
  Wait(1);
  Tap("No");
  Wait(1);
  Tap("More wins");
  Wait(1);
  Server.InjectFault("/campaign/v2/refreshStage", Fault::Refused);
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  Tap("OK");
  Wait(1);
  EXPECT_EQ(Has("gems"), gems);
  Tap("More wins");
  Wait(1);
  Tap("Yes");
  Wait(1);
  EXPECT_TRUE(CanRead("5/5 wins left")) << Texts();
  EXPECT_EQ(Has("gems"), gems - 5);
}

TEST_F(CampaignScreensTest, PaidWinsArriveEvenIfTheirUpdatesAreLost) {
  const std::string stage = "/campaign/v2/getUpdatedStageInfo", campaign = "/campaign/v2/getUpdatedCampaignInfo";
  for (const auto& lost : {std::vector{stage}, {stage, campaign}}) {
    Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
    ASSERT_TRUE(Begin(Midnight + Hour));
    Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS", "More wins"});
    for (const std::string& path : lost) Server.InjectFault(path, Fault::Refused);
    Tap("Yes");
    Wait(1);
    EXPECT_EQ(Shows("ERROR"), lost.size() > 1) << Texts();
    if (Shows("ERROR")) {
      Tap("OK");
      Play(65);
    }
    EXPECT_TRUE(CanTap("Win") && !CanRead("More wins")) << Texts();
  }
}

TEST_F(CampaignScreensTest, PaidWinsAreNotSoldAgainBeforeTheyArrive) {
  const std::string pay = "/campaign/v2/refreshStage", news = "/campaign/v2/getUpdated";
  for (const std::string& slow : {pay, news + "StageInfo"}) {
    SCOPED_TRACE(slow);
    Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
    ASSERT_TRUE(Begin(Midnight + Hour));
    Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS", "More wins"});
    const int32_t paid = Server.Count(pay);
    Server.DelayResponses(slow, 1'000'000);
    Tap("Yes");
    ASSERT_TRUE(App->FramesUntil([&] { return Server.Count(slow) > 0; }));
    PressBackKey();
    for (const char* target : {"THE PEAKS", "More wins", "Yes"}) {
      ASSERT_TRUE(App->FramesUntil([&] { return CanTap(target); })) << target << ": " << Texts();
      Tap(target);
    }
    App->Frames(50);
    Server.ClearFaults();
    EXPECT_TRUE(App->FramesUntil([] { return CanTap("Win"); })) << Texts();
    EXPECT_TRUE(WaitForResponses());
    EXPECT_EQ(Server.Count(pay), paid + 1);
  }
}

TEST_F(CampaignScreensTest, NoWinsAreSoldWhileAnUpdateIsPending) {
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  ASSERT_TRUE(Begin(Midnight + Hour));
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS", "More wins"});
  for (const char* lost : {"StageInfo", "CampaignInfo"}) {
    Server.InjectFault(std::string("/campaign/v2/getUpdated") + lost, Fault::Refused);
  }
  for (const char* target : {"Yes", "OK", "Back", "THE PEAKS", "More wins", "Yes"}) {
    ASSERT_TRUE(App->FramesUntil([&] { return CanTap(target); })) << target << ": " << Texts();
    Wait(1);
    Tap(target);
  }
  Wait(1);
  EXPECT_TRUE(CanTap("Win")) << Texts();
  EXPECT_EQ(Server.Count("/campaign/v2/refreshStage"), 1);
}

TEST_F(CampaignScreensTest, WinsThatAreFreeOrUselessByNowAreNotPaidFor) {
  const auto winAll = [this](const char* stage) {
    Server.Player().Of<Samples::CampaignProgress>()->Stages[stage] = {.Stars = 3, .Wins = 5};
  };
  winAll("stage_peaks_1");
  ASSERT_TRUE(Begin(Midnight + Day - 20 * Second));
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS", "More wins"});
  Play(30);  // the next day begins
  Tap("Yes");
  Wait(1);
  EXPECT_TRUE(CanTap("Win")) << Texts();

  {
    auto world = Server.World();
    auto& stages = world->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList;
    const auto snow = std::ranges::find(stages, "stage_snow_1", &Client::TStage::Id);
    snow->AllowedCompletionsInPeriod = snow->RefreshCost = 5;
    world->Of<Samples::Catalogue>().Publish();
  }
  winAll("stage_snow_1");
  ASSERT_TRUE(Begin(Midnight + Day + Hour));
  Open(ECampaignGroupFlags::Event, {"THE GREAT SNOWBALL FIGHT", "More wins"});
  Sleep(2 * Day);
  ASSERT_TRUE(App->FramesUntil([] { return Shows("GAME_MODES"); }));  // the event has ended
  Tap("Yes");
  Wait(1);
  EXPECT_EQ(Server.Count("/campaign/v2/refreshStage"), 0);
}

TEST_F(CampaignScreensTest, WinsUsedOnAnotherDeviceAreNotOffered) {
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  Tap("Battle");
  Wait(1);
  ModePlayer::ChooseTeam();
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }, 3000));
  Tap("OK");
  EXPECT_TRUE(App->FramesUntil([] { return CanTap("More wins"); })) << Texts();
}

TEST_F(CampaignScreensTest, APriceIsRedUntilThereIsEnoughEnergy) {
  Server.RunAsPlayer([](Samples::ServerCall& call) {
    Samples::Take(call, "campaign_energy", Samples::AmountOf(call, "campaign_energy") - 1);
  });
  ASSERT_TRUE(Begin(Midnight + Hour));
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "THE PEAKS"});
  const auto canPay = [] {
    const auto prices = Engine::Scenes::FindAll<CampaignResourceGatedButtonViewModel>();
    return !prices.empty() &&
           std::ranges::all_of(prices, [](const auto* price) { return price->ResourceButtonColor == Engine::Color(); });
  };
  EXPECT_FALSE(canPay());
  Tap("Battle");
  Wait(1);
  EXPECT_TRUE(CanSee("BUY_ENERGY_POPUP")) << Texts();
  Tap("Buy");
  Wait(1);
  if (CanTap("Yes")) Tap("Yes");
  EXPECT_TRUE(App->FramesUntil(canPay));
}

TEST_F(CampaignScreensTest, AChapterOpensAndClosesWithItsDay) {
  ASSERT_TRUE(Begin(Midnight - 20 * Second));
  Open(ECampaignGroupFlags::DailyGoals, {"CHALLENGES"});
  Swipe({900, 400}, {300, 400});
  Wait(1);
  const bool isTide = CanTap("HIGH TIDE") && Texts().find("HIGH TIDE") < Texts().find("MARKET DAY");
  const std::string open = isTide ? "HIGH TIDE" : "MARKET DAY", closed = isTide ? "MARKET DAY" : "HIGH TIDE";
  Tap(closed);
  Wait(1);
  EXPECT_TRUE(Shows("CHAPTERS"));
  Play(25);
  Wait(1);
  EXPECT_LT(Texts().find(closed), Texts().find(open)) << Texts();
  Tap(closed);
  Wait(1);
  EXPECT_TRUE(Shows("DAILY_CHALLENGES"));
}

TEST_F(CampaignScreensTest, AnOpenChapterThatClosesLeadsBack) {
  for (const bool isOnlyOne : {false, true}) {  // true: the campaign's card leads directly to it, so it stays open
    if (isOnlyOne) {
      auto world = Server.World();
      auto& campaigns = world->Of<Samples::Campaigns>().Models.ListCampaignsResponse->CampaignV2List;
      auto& chapters = std::ranges::find(campaigns, "campaign_regatta", &Client::TCampaignV2::Id)->Chapters;
      std::erase_if(chapters, [](const auto& chapter) { return chapter.ModelReference != "chapter_tide"; });
    }
    ASSERT_TRUE(Begin(Midnight - 20 * Second));
    Open(ECampaignGroupFlags::DailyGoals, {"CHALLENGES"});
    if (!isOnlyOne) {
      Swipe({900, 400}, {300, 400});
      Wait(1);
      Tap("HIGH TIDE");
      Wait(1);
    }
    ASSERT_TRUE(CanSee("DAILY_CHALLENGES")) << Texts();
    Play(25);
    Wait(1);
    EXPECT_EQ(Shows("CHAPTERS"), !isOnlyOne) << Texts();
    EXPECT_EQ(Shows("DAILY_CHALLENGES"), isOnlyOne);
  }
}

TEST_F(CampaignScreensTest, AFewCardsAreCentredOnAWideScreen) {
  const int32_t width = std::exchange(Engine::Device().ScreenWidth, 1600);
  Open(ECampaignGroupFlags::Event);
  EXPECT_NEAR(Kestrix::Pandrel::TargetFinder::Places("THE LIGHTHOUSE").at(0).X, 800, 5);  // the second of three
  Open(ECampaignGroupFlags::DailyGoals, {"CHALLENGES"});
  EXPECT_LT(Kestrix::Pandrel::TargetFinder::Places("GIFT GRAB").at(0).X, 300);  // the first of many
  Tap("REGATTA");
  Wait(1);
  Tap("Back");
  Wait(1);
  EXPECT_TRUE(CanSee("CHAPTERS"));
  Engine::Device().ScreenWidth = width;
}

TEST_F(CampaignScreensTest, AnOpenEventThatEndsLeadsBack) {
  Open(ECampaignGroupFlags::Event, {"THE GREAT SNOWBALL FIGHT"});
  EXPECT_EQ(Energies(), "Gem energy_snow ");
  ASSERT_TRUE(Fight());
  Wait(2);
  OfferEnergy("energy_snow");
  Wait();
  ASSERT_TRUE(Shows("BUY_ENERGY_POPUP")) << Texts();
  Sleep(2 * Day);
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("GAME_MODES"); })) << Texts();
  Wait();
  EXPECT_TRUE(CanRead("THE LIGHTHOUSE") && !CanRead("THE GREAT SNOWBALL FIGHT")) << Texts();
  Server.AdvanceTime(6 * Day);  // by then the towers have closed, too
  The<EnduranceTowerFacade>()->RequestRefreshEvaluate();
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("There's nothing on right now. Come back later!"); })) << Texts();
}

TEST_F(CampaignScreensTest, AnEventThatEndsDuringTheEndScreenLeadsBack) {
  Open(ECampaignGroupFlags::Event, {"THE GREAT SNOWBALL FIGHT"});
  ASSERT_TRUE(Fight([this] {
    Sleep(2 * Day);
    Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
    EXPECT_TRUE(App->FramesUntil([] { return !The<CampaignBattleModeFacade>()->GetStageById("stage_snow_1"); }));
  }));
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("GAME_MODES"); })) << Texts();
}

TEST_F(CampaignScreensTest, ABannerOpensAnotherScreen) {
  Open(ECampaignGroupFlags::Fixed, {"THE NORTH", "It's snowing!"});
  EXPECT_TRUE(CanSee("GAME_MODES") && CanTap("THE GREAT SNOWBALL FIGHT")) << Texts();
  Open(ECampaignGroupFlags::DailyGoals, {"CHALLENGES", "REGATTA"});
  EXPECT_TRUE(CanSee("DAILY_CHALLENGES") && CanTap("Battle")) << Texts();
}

TEST_F(CampaignScreensTest, RewardsThatFailToLoadShowNoLoadingAnimation) {
  Server.InjectFault(_rewardTables, Fault::Refused, 1000);
  ASSERT_TRUE(Begin(Midnight + Hour));
  UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::Fixed);
  EXPECT_TRUE(App->FramesUntil([&, frame = 0]() mutable {
    if (++frame % 5 != 0) return false;
    for (const char* target : {"OK", "THE SOUTH"}) {
      if (CanTap(target)) Touch(target);
    }
    return IsStill();
  })) << Texts();
}

// Whatever happens to a call, no loading animation may remain once the server responds again.
TEST_F(CampaignScreensTest, AnUnreliableConnectionLeavesNoLoadingAnimation) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  struct Popup {
    const char* Call;
    std::vector<std::string> Taps;
    int32_t Wins = 0;  // today
  };
  const std::vector<Popup> requests{{_rewardTables, {}},
                                    {"/campaign/v2/autoWin", {"Win", "Win"}},
                                    {"/campaign/v2/refreshStage", {"More wins", "Yes"}, 5}};
  auto& won = Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"];
  for (const Popup& request : requests) {
    for (const Fault fault : {Fault::Refused, Fault::Silence, Fault::Broken}) {
      SCOPED_TRACE(std::string(request.Call) + " " + std::to_string(int32_t(fault)));
      won = {.Stars = 3, .Wins = request.Wins};
      Server.InjectFault(request.Call, Fault::Refused, 1000);  // otherwise the rewards are already loaded at home
      ASSERT_TRUE(Begin(Midnight + Hour) && WaitForResponses());
      Server.ClearFaults();
      Server.InjectFault(request.Call, fault);
      const int32_t requestCount = Server.Count(request.Call);
      UIManager::Instance().ChangeState("GAME_MODES", ECampaignGroupFlags::Fixed);
      std::vector<std::string> route{"THE NORTH", "THE PEAKS"};
      route.insert(route.end(), request.Taps.begin(), request.Taps.end());
      EXPECT_TRUE(App->FramesUntil(
          [&, frame = 0]() mutable {
            if (++frame % 20 != 0) return false;
            if (CanTap("OK")) return Touch("OK"), false;
            if (CanTap("Continue")) return Touch("Continue"), false;
            if (!route.empty()) {
              if (IsTapAllowed() && CanTap(route.front())) Touch(route.front()), route.erase(route.begin());
              return false;
            }
            // Requests that reach the server only after this round would affect the next one.
            const bool isReceived = Server.Count(request.Call) > requestCount;
            return isReceived && Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) == 0 && IsStill();
          },
          10000))
          << Texts();
      Server.ClearFaults();
    }
  }
}

// ---- Random taps

struct RandomCampaignsTest : CampaignScreensTest {
  std::mt19937 Random;

  void SetUp() override {
    for (const char* stage : {"stage_pier", "stage_peaks_1", "stage_peaks_2", "stage_peaks_3", "stage_snow_1"}) {
      Server.Player().Of<Samples::CampaignProgress>()->Stages[stage].Stars = 3;
    }
    CampaignScreensTest::SetUp();
  }
  size_t Any(size_t count) { return Random() % count; }

  void TapSomething() {
    static const std::vector<std::string> targets{"THE NORTH", "THE SOUTH",  "THE GREAT SNOWBALL FIGHT",
                                                  "THE PEAKS", "CHALLENGES", "MARKET DAY",
                                                  "HIGH TIDE", "HARBOUR",    "OPEN SEA",
                                                  "Battle",    "Win",        "Switch",
                                                  "More wins", "Yes",        "No",
                                                  "Continue",  "Minus",      "OK",
                                                  "Close"};
    static const std::vector<std::string> calls{"/campaign/v2/autoWin", "/campaign/v2/refreshStage",
                                                "/campaign/v2/getUpdatedCampaignInfo", _rewardTables};
    static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
    if (Any(20) == 0) Server.InjectFault(calls[Any(calls.size())], faults[Any(4)]);
    if (Any(10) == 0) return PressBackKey();
    if (Any(6) == 0) {
      const Engine::Vector2 from{float(300 + Any(900)), 400};
      return Swipe(from, {float(300 + Any(900)), 400});
    }
    for (int32_t chance = 0; chance < 10; ++chance) {
      const auto positions = Kestrix::Pandrel::TargetFinder::Places(targets[Any(targets.size())]);
      if (!positions.empty()) return TapAt(positions[Any(positions.size())]);
    }
  }
  // Returns to a list of campaigns from wherever the last tap has led.
  void Return() {
    static const std::set<std::string> own{"GAME_MODES", "CHAPTERS", "CAMPAIGN", "DAILY_CHALLENGES"};
    if (own.contains(UIManagerUtils::GetActiveStateOnLayer(0))) return;
    ASSERT_TRUE(GoHome());
    static constexpr ECampaignGroupFlags groups[] = {ECampaignGroupFlags::Event, ECampaignGroupFlags::Fixed,
                                                     ECampaignGroupFlags::DailyGoals};
    Open(groups[Any(3)]);
  }
  static void Check();
};

// Checks that each card only shows data of its own stage.
void RandomCampaignsTest::Check() {
  for (const auto* card : Engine::Scenes::FindAll<CampaignStageViewModel>()) {
    if (!card->IsShown()) continue;
    const StageInfo& stage = *card->Stage();
    SCOPED_TRACE(stage.StageId());
    const auto rewards = The<StageRewards>()->Find(stage.GetRewardHashReference(), stage.Status.Enabled, true);
    EXPECT_EQ(card->Title, The<CampaignBattleModeFacade>()->GetMatchTitle(stage));
    EXPECT_EQ(card->Stars, stage.MaximumStarCount);
    EXPECT_EQ(card->Enabled, stage.Status.Enabled);
    EXPECT_EQ(card->ShowRewardsLoadingWheel, !rewards);
    EXPECT_EQ(card->PossibleRewards->size(), rewards ? rewards->size() : 0);
    const auto bottom = card->Owner().FindBelow<BottomCampaignStageViewModel>();
    if (!stage.Status.Enabled || !bottom) continue;
    EXPECT_EQ(bottom->InvasionEnergyCost, std::to_string(stage.GameItem()->BattleCost()));
    EXPECT_EQ(bottom->NeedToRefresh, stage.RemainingCompletionsInPeriod == 0);
  }
}

TEST_F(RandomCampaignsTest, AfterRandomTapsEachCardShowsItsOwnStage) {
  const int32_t taps = std::getenv("LONG_RUNS") ? 1000 : 300;
  ForEachLife(1, 50, [&](uint32_t seed) {
    Random.seed(seed);
    for (int32_t tap = 0; tap < taps && !HasFailure(); ++tap) {
      SCOPED_TRACE(tap);
      Return();
      TapSomething();
      App->Frames(int32_t(Any(40)));
      if (Any(10) != 0) continue;
      ASSERT_TRUE(WaitForResponses()) << Texts();
      Wait(1);
      Check();
    }
    Server.ClearFaults();
  });
}

}  // namespace
}  // namespace Quib
