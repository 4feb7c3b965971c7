// Battles of campaigns, from the selection of the stage to the rewards.
#include <random>

#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "engine/core/Random.h"
#include "protocol/assets.h"
#include "protocol/battle_finish.h"
#include "protocol/campaign_progress.h"
#include "protocol/endpoints/battle.h"
#include "protocol/envelope.h"
#include "protocol/player_characters.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/Model/VadovCharacter.h"
#include "source/Features/BattleModes/ClientBattleUtils.h"
#include "source/Features/Campaign/BattleModeServiceOnline.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIAsset.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/EachCharacter.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct CampaignBattleTest : PlayedModes {
  static std::shared_ptr<StageInfo> Stage(const std::string& id) {
    return Locator().Resolve<CampaignBattleModeFacade>()->GetStageById(id);
  }
  bool EndAllCampaigns() {
    Server.World()->Of<Samples::Campaigns>().Models.ListCampaignsResponse->CampaignV2List = {};
    Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
    const auto facade = Locator().Resolve<CampaignBattleModeFacade>();
    return App->FramesUntil([&facade] { return facade->Campaigns().empty(); });
  }
  void Pass(int64_t time) {
    Server.AdvanceTime(time);
    Engine::Ref<InventoryService>(ServiceLookup())->UpdatePlayerModels({});  // any response contains the time
  }
};

TEST_F(CampaignBattleTest, AWonStageGivesRewardsStarsAndTheNextStage) {
  const int32_t energy = Has("campaign_energy"), gold = Has("gold");
  EXPECT_FALSE(Stage("stage_lighthouse")->Status.Enabled);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(End()->IsVictory);
  EXPECT_TRUE(Shows("END_MATCH_CAMPAIGN"));
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
  EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_EQ(Server.Count("/campaign/v2/startStageV3"), 1);  // another server might take the energy for each
  EXPECT_EQ(Stage("stage_pier")->MaximumStarCount, 3);
  EXPECT_TRUE(Stage("stage_lighthouse")->Status.Enabled);
  EXPECT_TRUE(Leave());
}

// A service fails for a longer time, and the restart after the first victory hasn't helped. Meanwhile a new day begins.
TEST_F(CampaignBattleTest, AVictoryOpensTheNextStageEvenAfterFailedUpdates) {
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfo", Samples::Fault::Fails, 1000);
  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfoList", Samples::Fault::Fails, 1000);
  ASSERT_TRUE(Fight("campaign") && GoHome() && Fight("campaign"));
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }));
  Tap("OK");
  ASSERT_TRUE(Leave() && WaitForResponses());  // a failure after the next tap is reported again
  EXPECT_FALSE(Stage("stage_island")->Status.Enabled);
  EXPECT_EQ(Stage("stage_peaks_1")->RemainingCompletionsInPeriod, 0);
  Tap("Portrait");  // continues playing
  Pass(Minute);
  EXPECT_FALSE(App->FramesUntil([] { return Shows("ERROR"); }, 300)) << Texts();  // the failure was already reported
  Pass(Day);
  Play(10);
  ASSERT_TRUE(GoHome() && WaitForResponses());
  Server.ClearFaults();
  Pass(5 * Minute);
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_island")->Status.Enabled; }));
  EXPECT_EQ(Stage("stage_peaks_1")->RemainingCompletionsInPeriod, 5);
}

TEST_F(CampaignBattleTest, ARefusedUpdateIsRepeatedAfterAMinute) {
  const auto hasWins = [] { return Stage("stage_peaks_1")->RemainingCompletionsInPeriod > 0; };
  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_peaks_1"] = {.Stars = 3, .Wins = 5};
  Locator().Resolve<CampaignBattleModeFacade>()->UpdateCampaignsInfo({});
  ASSERT_TRUE(WaitForResponses());
  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfoList", Samples::Fault::Refused);
  Pass(Day);
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  EXPECT_TRUE(GoHome() && !hasWins());  // now the game would sell wins that the player already has
  Pass(Minute);
  EXPECT_TRUE(App->FramesUntil(hasWins));

  Server.InjectFault("/campaign/v2/getUpdatedCampaignInfo", Samples::Fault::Refused);
  ASSERT_TRUE(Fight("campaign") && GoHome());
  EXPECT_FALSE(Stage("stage_lighthouse")->Status.Enabled);
  Pass(Minute);
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_lighthouse")->Status.Enabled; }));
}

// The models of such a campaign aren't in the catalogue; only those of permanent campaigns are.
TEST_F(CampaignBattleTest, ACampaignThatBeginsDuringTheGameCanBePlayed) {
  {
    auto world = Server.World();
    auto& models = world->Of<Samples::Campaigns>().Models;
    Client::TCampaignV2 campaign = models.ListCampaignsResponse->CampaignV2List[0];
    Client::TChapter chapter = models.ListChaptersResponse->ChapterList[0];
    ASSERT_EQ(campaign.Chapters[0].ModelReference, chapter.Id);
    campaign.Id = "campaign_new";
    chapter.Id = "chapter_new";
    campaign.Chapters[0].ModelReference = "chapter_new";
    models.ListCampaignsResponse->CampaignV2List.push_back(campaign);
    models.ListChaptersResponse->ChapterList.push_back(chapter);
  }
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
  const auto isThere = [](const auto& campaign) { return campaign->CampaignId() == "campaign_new"; };
  const auto facade = Locator().Resolve<CampaignBattleModeFacade>();
  EXPECT_TRUE(App->FramesUntil([&] { return std::ranges::any_of(facade->Campaigns(), isThere); }));
  EXPECT_EQ(Server.Count("/campaign/v2/listCampaignModels"), 1);
  EXPECT_TRUE(The<GameItemFacade>()->GetGameItemById<GIModel>("chapter_new"));
}

// Simulates a server that permanently lists a campaign without having its data.
TEST_F(CampaignBattleTest, MissingCampaignsAreRequestedLessAndLessOften) {
  const std::string path = "/campaign/v2/listCampaignModels";
  const auto begin = [this](const std::string& id) {
    const auto world = Server.World();
    auto& campaigns = world->Of<Samples::Campaigns>().Models.ListCampaignsResponse->CampaignV2List;
    campaigns.push_back(campaigns[0]);
    campaigns.back().Id = id;
  };
  begin("campaign_new");
  Server.Refuse(path, Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION, 1'000'000);
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
  std::vector<int32_t> rounds;  // the minutes in which they were requested
  for (int32_t minute = 0, before = 0; minute < 14; ++minute) {
    Play(minute == 0 ? 30 : 60);
    if (Server.Count(path) > std::exchange(before, Server.Count(path))) rounds.push_back(minute);
  }
  EXPECT_EQ(rounds, (std::vector{0, 1, 2, 4, 7, 12}));
  Server.ClearFaults();
  const auto isThere = [](const auto& campaign) { return campaign->CampaignId() == "campaign_new"; };
  const auto facade = The<CampaignBattleModeFacade>();
  Play(600);
  EXPECT_TRUE(std::ranges::any_of(facade->Campaigns(), isThere));
}

// The server has a new catalogue with a stronger defender, and only reports that when the battle begins.
TEST_F(CampaignBattleTest, AStageChangedAtTheStartIsFoughtInItsNewVersion) {
  {
    auto world = Server.World();
    world->Of<Samples::Campaigns>().Models.ListStagesResponse->StageList[0].Defenders[0].Level = 3;
    world->Of<Samples::Catalogue>().Publish();
  }
  const int32_t energy = Has("campaign_energy");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
  EXPECT_EQ(Has("campaign_energy"), energy - 4);
  EXPECT_TRUE(Leave());
}

// ---- Stages that were already won

TEST_F(CampaignBattleTest, AThreeStarStageCanBeAutoWonAndItsLimitBoughtAgain) {
  auto facade = Locator().Resolve<CampaignBattleModeFacade>();
  auto service = Service<BattleModeServiceOnline>();
  const auto pier = Stage("stage_pier"), lighthouse = Stage("stage_lighthouse");
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_EQ(pier->MaximumStarCount, 3);
  ASSERT_TRUE(Leave());
  const int32_t gold = Has("gold"), energy = Has("campaign_energy");
  facade->StageAutoWin(pier);
  EXPECT_TRUE(Shows("MULTIPLE_AUTO_WIN_POPUP"));
  Morvent::UIManager::Instance().DisableLayer(1);  // closes the popup
  bool hasResponse = false;
  service->RequestStageAutoWin(*pier, 2, [&hasResponse](const auto& rewards) { hasResponse = rewards.size() == 2; });
  EXPECT_TRUE(App->FramesUntil([&hasResponse] { return hasResponse; }));
  EXPECT_EQ(Has("gold"), gold + 600);
  EXPECT_EQ(Has("campaign_energy"), energy - 8);

  UnseenBattle::Decide = {};
  for (int32_t i = 0; i < 20 && !lighthouse->AlreadyBeatenStage(); ++i) {
    ASSERT_TRUE(Fight("campaign"));
    ASSERT_TRUE(Leave());
  }
  ASSERT_EQ(lighthouse->RemainingCompletionsInPeriod, 0);
  const int32_t gems = Has("gems");
  EXPECT_EQ(facade->GetRefreshCostForStage(&*lighthouse), 10);
  EXPECT_TRUE(facade->RefreshStage(lighthouse));
  EXPECT_TRUE(App->FramesUntil([&] { return lighthouse->RemainingCompletionsInPeriod == 1; }));
  EXPECT_EQ(Has("gems"), gems - 10);
}

TEST_F(CampaignBattleTest, PurchasesArePaidOnceEvenIfTheResponseIsLost) {
  const Engine::Ref<BattleModeServiceOnline> service = ServiceLookup();
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  const int32_t gold = Has("gold"), energy = Has("campaign_energy"), gems = Has("gems");
  Server.InjectFault("/campaign/v2/autoWin", Samples::Fault::Broken);
  bool hasResponse = false;
  service->RequestStageAutoWin(*Stage("stage_pier"), 1, [&hasResponse](const auto&) { hasResponse = true; });
  EXPECT_TRUE(App->FramesUntil([&hasResponse] { return hasResponse; }));
  EXPECT_EQ(Has("gold"), gold + 300);
  EXPECT_EQ(Has("campaign_energy"), energy - 4);

  Server.Player().Of<Samples::CampaignProgress>()->Stages["stage_lighthouse"].Wins = 1;  // the maximum
  Server.InjectFault("/campaign/v2/refreshStage", Samples::Fault::Broken);
  Locator().Resolve<CampaignBattleModeFacade>()->RefreshStage(Stage("stage_lighthouse"));
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_lighthouse")->RefreshesInPeriod > 0; }));
  EXPECT_EQ(Stage("stage_lighthouse")->RefreshesInPeriod, 1);
  EXPECT_EQ(Has("gems"), gems - 10);
}

TEST_F(CampaignBattleTest, MissingEnergyIsOfferedAndLockedStagesNameTheirCondition) {
  auto facade = Locator().Resolve<CampaignBattleModeFacade>();
  Locator().Resolve<InventoryFacade>()->Token.CampaignEnergy = 11;
  EXPECT_EQ(facade->GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(*Stage("stage_pier")), 2);
  Locator().Resolve<InventoryFacade>()->Token.CampaignEnergy = 3;
  EXPECT_EQ(facade->GetMaxPossibleAutoWinsWithOwnedEnergyOrShowBuyEnergyPopup(*Stage("stage_pier")), 0);
  EXPECT_TRUE(Shows("BUY_ENERGY_POPUP"));
  EXPECT_EQ(facade->GetStageUnlockDescription(*Stage("stage_pier")), "");
  EXPECT_EQ(facade->GetStageUnlockDescription(*Stage("stage_lighthouse")), "Battle 1: earn 1/3 stars");
  Stage("stage_pier")->MaximumStarCount = 1;
  EXPECT_EQ(facade->GetStageUnlockDescription(*Stage("stage_lighthouse")), "");

  Client::TAsset text;
  text.Id = "asset_18";
  text.EnginePath = "win_all_battles";
  Client::TStage record;
  record.Id = record.Name = "stage_lighthouse";
  record.AssetsMap = {{Client::TEAssetType::UNLOCK_DESCRIPTION_KEY, "asset_18"}};
  const auto catalogue = Locator().Resolve<GameItemFacade>();
  catalogue->AddClientSideGameItem(MakeItem<GIAsset>(text));
  catalogue->AddClientSideGameItem(MakeItem<GIStage>(record));
  EXPECT_EQ(facade->GetStageUnlockDescription(*Stage("stage_lighthouse")), "win_all_battles");
}

TEST_F(CampaignBattleTest, AFreeStageCanBeAutoWonWithoutEnergy) {
  Client::TStage record;
  record.Id = record.Name = "stage_pier";
  Locator().Resolve<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIStage>(record));
  Locator().Resolve<InventoryFacade>()->Token.CampaignEnergy = 0;
  Locator().Resolve<CampaignBattleModeFacade>()->StageAutoWin(Stage("stage_pier"));
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("Auto-win"); })) << Texts();
  Wait();
  EXPECT_FALSE(Shows("BUY_ENERGY_POPUP"));
}

TEST_F(CampaignBattleTest, AStageMissingInTheCatalogueCannotBeFought) {
  Client::TStageInfo record;
  record.StageId = "unknown";
  const auto stage = std::make_shared<StageInfo>(Stage("stage_pier")->Act, record);
  auto facade = Locator().Resolve<CampaignBattleModeFacade>();
  facade->SelectCampaignStage(stage);
  facade->SelectStage(stage);
  facade->StageAutoWin(stage);
  EXPECT_TRUE(IsHome());
}

TEST_F(CampaignBattleTest, ACampaignThatEndsDuringTheBattleStillGivesRewards) {
  std::function<void()> end;
  UnseenBattle::Begins.Add([&end](Battle::BattleInstance&) {
    OnBattleFinishedListener& listener = End()->Stage()->OnBattleFinished;
    listener = [&end, tell = listener](const auto& battle, int32_t stars, bool hasWon, bool isSurrender,
                                       const RewardsListener& reported) {
      end = [=] { tell(battle, stars, hasWon, isSurrender, reported); };
    };
  });
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([&end] { return end != nullptr; }));
  ASSERT_TRUE(EndAllCampaigns());
  end();
  ASSERT_TRUE(App->FramesUntil([] { return !End()->WaitingFinishedRequest; }));
  EXPECT_EQ(Rewards(), "300 gold 5 gems ");
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_TRUE(Leave());
}

TEST_F(CampaignBattleTest, AnOpenCampaignThatEndsCanStillBeClosed) {
  const auto facade = Locator().Resolve<CampaignBattleModeFacade>();
  const auto act = facade->Campaigns().at(0)->Chapters.at(0)->Acts.at(0);
  facade->SelectAct(act);
  ASSERT_TRUE(EndAllCampaigns());
  Morvent::MessageRouter::RaiseMessage(ActSelectedMessage{act});
  EXPECT_EQ(facade->GetNextValidCampaignUiState(), "CAMPAIGN");
  EXPECT_TRUE(facade->SelectedCampaign);
}

// ---- Changes over time

TEST_F(CampaignBattleTest, CampaignsAreReloadedWhenOneMayHaveOpenedOrClosed) {
  Pass((6 - (Server.Time() / Day + 3) % 7) * Day);  // a Sunday, at whose end no other campaign opens or closes
  Play(2);
  WaitForResponses();
  Client::TChapter chapter;
  chapter.Id = chapter.Name = "chapter_coast";
  chapter.LevelRequirement->MinLevel = 6;
  chapter.LevelRequirement->MaxLevel = 8;
  chapter.DaysAvailable = std::vector{Client::TEWeekDays((Server.Time() / Day + 4) % 7)};  // tomorrow
  Locator().Resolve<GameItemFacade>()->AddClientSideGameItem(MakeItem<GIChapter>(chapter));
  const auto expect = [this](int32_t requests, const std::function<void()>& happen) {
    const int32_t before = Server.Count("/campaign/v2/getUpdatedCampaignInfo");
    happen();
    App->FramesUntil([&] { return Server.Count("/campaign/v2/getUpdatedCampaignInfo") > before; },
                     requests > 0 ? 3000 : 100);
    WaitForResponses();
    EXPECT_EQ(Server.Count("/campaign/v2/getUpdatedCampaignInfo") - before, requests);
  };
  for (const auto& [level, requests] : {std::pair(5, 0), {6, 1}, {8, 0}, {9, 1}}) {
    Client::TPlayerAccountProgression record;
    record.Level = int16_t(level);
    const auto experience = std::make_shared<PlayerItemExperience>(record);
    const auto rise = [&] { Morvent::MessageRouter::RaiseMessage(LevelUpMessage{experience, {}, {}}); };
    SCOPED_TRACE(level);
    expect(requests, rise);
  }
  expect(1, [&] { Pass(Day); });
}

TEST_F(CampaignBattleTest, CampaignsAreReloadedWhenTheyReset) {
  const std::string status = "/campaign/v2/getPlayerCampaignStatusList";
  const int32_t before = Server.Count(status);
  Play(10);
  EXPECT_EQ(Server.Count(status), before);
  Server.AdvanceTime(Day);
  Locator().Resolve<CampaignBattleModeFacade>()->UpdateCampaignsInfo({});  // the game learns the time from any response
  int64_t& reset = Locator().Resolve<CampaignBattleModeFacade>()->Campaigns()[0]->NextResetTime;
  EXPECT_TRUE(App->FramesUntil([&] { return reset > Server.Time(); }));
  Play(10);
  EXPECT_EQ(Server.Count(status), before + 1);

  // A campaign that resets an hour later is also requested, even though the first request has failed.
  const int64_t midnight = reset;
  reset += Hour;
  Server.Refuse(status, Client::TECustomErrorType::ERROR_CORE_CAMPAIGN_CONTROLLER_INVALID_REFERENCE);
  for (const int32_t hour : {0, 1}) {
    Server.SetTime(midnight + Hour * hour);
    Locator().Resolve<CampaignBattleModeFacade>()->UpdateCampaignsInfo({});
    EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(status) >= before + 2 + hour; }));
    Play(10);
    EXPECT_EQ(Server.Count(status), before + 2 + hour);
  }

  // If nothing else triggers the request, it is repeated after a minute.
  Server.Refuse(status, Client::TECustomErrorType::ERROR_CORE_CAMPAIGN_CONTROLLER_INVALID_REFERENCE);
  Server.SetTime(midnight + Day);
  Locator().Resolve<CampaignBattleModeFacade>()->UpdateCampaignsInfo({});
  EXPECT_TRUE(App->FramesUntil([&] { return Server.Count(status) >= before + 4; }));
  Play(65);
  EXPECT_EQ(Server.Count(status), before + 5);
  EXPECT_GT(reset, Server.Time());
}

// The list still contains it, because the event has started again as soon as it ended.
TEST_F(CampaignBattleTest, ACampaignThatStartsAgainHasNoStars) {
  ASSERT_TRUE(Fight("campaign") && Leave());
  ASSERT_EQ(Stage("stage_pier")->MaximumStarCount, 3);
  Server.Player().Of<Samples::CampaignProgress>()->Stages.clear();
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_pier")->MaximumStarCount == 0; }));
}

TEST_F(CampaignBattleTest, AFinishedCampaignDoesNotBlockUpdatesOfOthers) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TGetPlayerCampaignStatusListResponse*>(&record);
    if (response) response->CampaignInfos.emplace_back().CampaignId = "last_winter";
  });
  ASSERT_TRUE(Fight("campaign") && Leave());
  Server.Player().Of<Samples::CampaignProgress>()->Stages.clear();
  Morvent::MessageRouter::RaiseMessage(LiveOpsEventsUpdatedMessage{EUpdateEventFlag::Campaign});
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_pier")->MaximumStarCount == 0; }));
}

// For example, because a fighter's effects never end.
TEST_F(CampaignBattleTest, ABattleThatCannotContinueShowsAMessageAndLeadsHome) {
  for (const int32_t lastTurn : {1, 4}) {  // at its start, or after the player's choice
    SCOPED_TRACE(lastTurn);
    UnseenBattle::Begins.Add([lastTurn](Battle::BattleInstance& battle) {
      const auto stop = [lastTurn](Battle::BattleInstance&, const Battle::VadovFlowEventArgs& e) {
        if (e.VadovFlowEvent->As<Battle::TurnStartFlowEvent>()->Turn == lastTurn) throw Engine::Error("No end.");
      };
      battle.BattleEvent.Add(stop, EventKindsOf(Battle::TurnStartFlowEvent::OwnKind));
    });
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([] { return Shows("ERROR"); })) << Texts();
    UnseenBattle::Begins.Clear();
    ASSERT_TRUE(GoHome());
    ASSERT_TRUE(Fight("campaign") && Leave());
  }
}

// ---- The result that the game reports

struct Reported {
  const char* What;
  void (*Change)(Client::TBattleResult& result);
  Client::TECustomErrorType Refusal;
};
static const Reported _reported[] = {
    {"as it was", [](Client::TBattleResult&) {}, {}},
    {"an input less", [](Client::TBattleResult& result) { result.BattleInputs.pop_back(); },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"another skill", [](Client::TBattleResult& result) { result.BattleInputs[0].SkillId = "nobody_can"; },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"another target", [](Client::TBattleResult& result) { result.BattleInputs[0].CharacterId = "nobody"; },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"fewer stars", [](Client::TBattleResult& result) { result.Stars = 1; },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"a score", [](Client::TBattleResult& result) { result.LeftScoring["knock_out"] = 100; },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"an achievement", [](Client::TBattleResult& result) { result.Achievements = {"unbeaten"}; },
     Client::TECustomErrorType::ERROR_INVALID_BATTLE},
    {"another battle", [](Client::TBattleResult& result) { result.BattleId = "none"; },
     Client::TECustomErrorType::ERROR_BATTLE_INVALID_PLAYER_STATE},
};

TEST_F(CampaignBattleTest, TheServerAcceptsOnlyTrueResults) {
  for (const Reported& reported : _reported) {
    SCOPED_TRACE(reported.What);
    const int32_t gold = Has("gold");
    std::shared_ptr<Battle::BattleInstance> battle;
    UnseenBattle::Begins.Clear();
    UnseenBattle::Begins.Add([&](Battle::BattleInstance&) {
      End()->Stage()->OnBattleFinished = [&battle](const auto& ended, int32_t, bool, bool, const RewardsListener&) {
        battle = ended;
      };
    });
    ModePlayer::Begin("campaign");
    ASSERT_TRUE(App->FramesUntil([&battle] { return battle != nullptr; }));
    Client::TBattleResult result;
    result.BattleId = Service<BattleModeServiceOnline>()->BattleParameters.BattleId;
    result.Stars = battle->VadovModel->GetNumberOfStars();
    result.BattleInputs = ClientBattleUtils::CreateBattleInputList(*battle);
    reported.Change(result);
    EXPECT_EQ(SendRawRequest<Client::BattleFinish>(result), reported.Refusal);
    if (reported.Refusal == Client::TECustomErrorType()) {
      EXPECT_EQ(SendRawRequest<Client::BattleFinish>(result),
                Client::TECustomErrorType::ERROR_DUPLICATE_END_BATTLE_REQUEST);
    } else {
      EXPECT_EQ(Has("gold"), gold);
    }
    ASSERT_TRUE(Leave());
  }
}

TEST_F(CampaignBattleTest, ARefusedResultIsReportedOnceAndLeadsHome) {
  Server.Refuse("/battle/finish", Client::TECustomErrorType::ERROR_INVALID_BATTLE);
  const int32_t gold = Has("gold");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  EXPECT_TRUE(GoHome());
  EXPECT_FALSE(Shows("ERROR"));
  EXPECT_EQ(Has("gold"), gold);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(End()->IsVictory);
}

TEST_F(CampaignBattleTest, AResultCountsEvenIfTheResponseIsLost) {
  const int32_t gold = Has("gold");
  Server.InjectFault("/battle/finish", Samples::Fault::Broken);
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([gold] { return Has("gold") == gold + 300; }));
  EXPECT_EQ(Stage("stage_pier")->MaximumStarCount, 3);
  EXPECT_TRUE(Leave());
}

TEST_F(CampaignBattleTest, AResultThatAGatewaySendsTwiceCountsOnce) {
  const int32_t gold = Has("gold");
  Server.Content().Through([this](const LoopbackServer::Request& request, const LoopbackServer::Responder& response) {
    const auto world = Server.World();  // the server handles one call at a time
    if (request.Target == "/battle/finish") response(request);
    LoopbackServer::Page page = response(request);
    page.Headers.push_back("X-Server-Time: " + std::to_string(Server.Time()));
    return page;
  });
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_TRUE(App->FramesUntil([gold] { return Has("gold") == gold + 300; }));
  EXPECT_TRUE(App->FramesUntil([] { return Stage("stage_pier")->MaximumStarCount == 3; }));
  EXPECT_TRUE(Leave());
}

TEST_F(CampaignBattleTest, ALeftBattleIsNotResumedWithAStrongerTeam) {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  ASSERT_TRUE(App->FramesUntil([gadgets] { return gadgets->IsListGadgetsRequestDone; }));
  UnseenBattle::Begins.Add([](auto&) { End()->Stage()->OnBattleFinished = {}; });  // so that the battle never ends
  ModePlayer::Begin("campaign");
  ASSERT_TRUE(App->FramesUntil([] { return End()->WaitingFinishedRequest; }));
  ASSERT_TRUE(Leave());
  UnseenBattle::Begins.Clear();
  gadgets->Equip(0, "my_gadget_3", "chief");  // this gadget and the next form a set with a boost and a skill
  gadgets->Equip(1, "my_gadget_6", "chief");
  const int32_t gold = Has("gold");
  ASSERT_TRUE(Fight("campaign"));
  EXPECT_EQ(Has("gold"), gold + 300) << Texts();
}

// Whoever fights and whatever happens, the server must compute the same result.
TEST_F(CampaignBattleTest, TheServerAcceptsTheResultOfEachBattle) {
  const uint32_t seed = Engine::Random::Seed();
  SCOPED_TRACE(seed);
  std::mt19937 random(seed);
  auto draw = [&random](size_t count) { return size_t(random() % count); };
  OwnEachCharacter(Server, [&](Client::TPlayerCharacter& character) {
    character.Level = int16_t(1 + draw(30));
    character.Quality = int16_t(1 + draw(5));
    character.Evolution = int32_t(1 + draw(4));
  });
  for (const char* stage : {"stage_pier", "stage_lighthouse"}) {  // they unlock the next act
    Server.Player().Of<Samples::CampaignProgress>()->Stages[stage].Stars = 3;
  }
  Reset();
  ASSERT_TRUE(App->FramesUntil([] { return !IsHome(); }));
  ASSERT_TRUE(GoHome());
  std::vector<std::string> everybody;
  for (const auto& character : Locator().Resolve<CharacterFacade>()->GetUnlockedCharactersList()) {
    everybody.push_back(character->GameItemId());
  }
  ASSERT_GT(everybody.size(), 20u);
  UnseenBattle::Decide = [&](const Battle::WaitForInputVadovFlowEvent& inputRequest) {
    Battle::BattlePooledList<Battle::VadovActiveSkill*> skills;
    inputRequest.TurnOwner->GetAvailableSkills(skills, false);
    return UnseenBattle::Decision{inputRequest.ValidTargets.at(draw(inputRequest.ValidTargets.size())),
                                  skills.empty() ? "" : skills.at(draw(skills.size()))->Id};
  };
  const int32_t count = std::getenv("LONG_RUNS") ? 10'000 : 20;
  for (int32_t i = 0; i < count; ++i) {
    std::ranges::shuffle(everybody, random);
    ModePlayer::Stage = draw(2) ? "stage_pier" : "stage_island";  // the latter has limits, a skill and a lent character
    ModePlayer::Team = {everybody.begin(), everybody.begin() + std::ptrdiff_t(1 + draw(4))};
    ASSERT_TRUE(Fight("campaign")) << i;
    ASSERT_FALSE(Shows("ERROR")) << i;
    ASSERT_EQ(End()->Rewards.empty(), !End()->IsVictory) << i;
    ASSERT_TRUE(Leave()) << i;
  }
  EXPECT_TRUE(App->FramesUntil([] { return Locator().Resolve<QueueService>()->IsEmpty(); }));  // no request is left
}

}  // namespace
}  // namespace Quib
