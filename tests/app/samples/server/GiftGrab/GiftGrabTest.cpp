// The game with hidden gifts: runs, busts and their prices, even if a response is lost.
#include "protocol/gift_grab.h"
#include "source/Common/Errors/ServiceErrors.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabService.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

using Client::TECustomErrorType;
using Samples::Fault;

TEST(GiftGrabConfigTest, StagesAreSortedByWeight) {
  Client::TGiftGrabConfigResponse record;
  for (const auto& [weight, type] : {std::pair(30, 7), {10, 1}, {20, 2}, {25, 2}, {40, 0}}) {
    auto& stage = record.GiftGrabConfig->Stages.emplace_back();
    stage.Identifier = std::to_string(weight);
    stage.Weight = weight;
    stage.Type = Client::TEGiftGrabStageType(type);
  }
  for (int32_t step : {1, 2, 3}) {
    auto& items = record.GiftGrabConfig->CostToPlayAgain->PaymentItems[step];
    if (step != 2) items.emplace_back().ItemAmount = step;
  }
  const GiftGrabConfig config(record);
  std::string order;
  for (const auto& stage : config.StagesList) order += stage->Id + ":" + std::to_string(stage->StageIndex) + " ";
  EXPECT_EQ(order, "10:1 20:2 25:3 30:0 40:4 ");
  EXPECT_EQ(config.Stages.at("30")->StageType, EStageType::NORMAL);
  EXPECT_EQ(config.BestRewardStage->Id, "25");
  EXPECT_EQ(config.GetNextJackpotStage(-1)->Id, "10");
  EXPECT_EQ(config.GetNextJackpotStage(1)->Id, "25");
  EXPECT_EQ(config.GetNextJackpotStage(2)->Id, "40");
  EXPECT_EQ(config.GetItemToPlayAgain(0)->Amount, 1);
  EXPECT_FALSE(config.GetItemToPlayAgain(2));
  EXPECT_EQ(config.GetItemToPlayAgain(7)->Amount, 3);
  EXPECT_EQ(GiftGrabConfig({}).BestRewardStage, nullptr);
}

struct GiftGrabTest : StartedGame {
  Engine::Ref<GiftGrabService> Game;
  std::shared_ptr<GiftGrabStatus> Status;
  std::string Received;  // the last result
  GiftGrabService::Failed Failed = [this](const ServerError* error) {
    Received = error ? Engine::EnumName(error->ServerErrorType) : "no response";
  };

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Game = Service<GiftGrabService>();
  }
  std::string Wait() {
    App->FramesUntil([this] { return !Received.empty(); }, 5000);
    WaitForResponses();
    return std::exchange(Received, "");
  }
  GiftGrabService::StatusListener Take() {
    return [this](const std::shared_ptr<GiftGrabStatus>& status) {
      Status = status;
      Received = status->IsGiftGrabRunning ? "stage " + status->CurrentStageId : "no run";
    };
  }
  std::string Enter() {
    Game->RequestEnter(Take(), 77, Failed);
    return Wait();
  }
  std::string Hit(int32_t card) {
    const auto callback = [this](const GiftGrabHit& hit) {
      Received = hit.HitResult == EHitResult::BUST ? "bust " + std::to_string(hit.GetRecoveryItem(3)->Amount)
                                                   : hit.ItemDrop->ItemId;
    };
    Game->RequestHitCard(card, Status->InstanceId, callback, Failed);
    return Wait();
  }
  std::string Exit() {
    const auto callback = [this](const GiftGrabService::Drops& drops) {
      Received = std::to_string(drops.size()) + " gifts";
    };
    Game->RequestExit(Status->InstanceId, callback, Failed);
    return Wait();
  }
};

TEST_F(GiftGrabTest, ARunGivesItsGiftsAtTheEnd) {
  Game->RequestEvaluate(Take(), Failed, true);
  EXPECT_EQ(Wait(), "no run");
  EXPECT_GT(Status->NextReset, Server.Time());
  EXPECT_EQ(Enter(), "stage stage_1");
  EXPECT_EQ(Status->NextReset, 77);
  const auto before = OwnAmounts(Server);
  EXPECT_EQ(Hit(1), "wood");
  EXPECT_EQ(Hit(3), "bust 20");
  EXPECT_EQ(Hit(0), "ERROR_GIFT_GRAB_BUSTED");
  Game->RequestRecoverFromBust(Status->InstanceId, [this] { Received = "on"; }, Failed);
  EXPECT_EQ(Wait(), "on");
  EXPECT_EQ(Hit(3), "ERROR_GIFT_GRAB_CARD_ALREADY_CHOSEN");
  EXPECT_EQ(Hit(1), "wood");
  EXPECT_EQ(OwnAmounts(Server).at("wood"), before.at("wood"));

  Game->RequestEvaluate(Take(), Failed, false);
  const std::string instance = Status->InstanceId;
  EXPECT_EQ(Wait(), "stage stage_3");
  EXPECT_EQ(Status->Drops.size(), 2u);
  ASSERT_EQ(Status->PlayerDrops.size(), 1u);
  EXPECT_EQ(Status->PlayerDrops[0]->Amount, 10);
  Status->InstanceId = instance;
  EXPECT_EQ(Exit(), "2 gifts");
  EXPECT_EQ(OwnAmounts(Server).at("wood"), before.at("wood") + 10);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(GiftGrabTest, ALostResponseCostsNothingTwice) {
  EXPECT_EQ(Enter(), "stage stage_1");
  EXPECT_EQ(Hit(0), "gold");
  Server.InjectFault("/giftGrab/exit", Fault::Garbled);
  EXPECT_EQ(Exit(), "no response");
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));  // the gifts have arrived

  const int32_t gems = ServersAmounts(Server).at("gems");
  Server.InjectFault("/giftGrab/enter", Fault::Broken);
  EXPECT_EQ(Enter(), "no response");
  EXPECT_EQ(Enter(), "stage stage_1");
  EXPECT_EQ(ServersAmounts(Server).at("gems"), gems - 5);
  EXPECT_EQ(OwnAmounts(Server), ServersAmounts(Server));
}

TEST_F(GiftGrabTest, ARequestForTheRulesIsAlwaysAnswered) {
  const auto callback = [this](const std::shared_ptr<GiftGrabConfig>& config) { Received = config->Id; };
  const auto fail = [this] { Received = "failed"; };
  Game->RequestConfig(callback, fail, false);
  EXPECT_EQ(Wait(), "gift_grab");
  Server.Refuse("/giftGrab/evaluate", TECustomErrorType::ERROR_GIFT_GRAB_ACCESS_DENIED);
  Game->RequestEvaluate(Take(), Failed, false);
  EXPECT_EQ(Wait(), "ERROR_GIFT_GRAB_ACCESS_DENIED");
  EXPECT_TRUE(IsHome());  // no popup opens
  Locator().Resolve<QuibStateManager>()->RequestStateChange(GameState::Pranking);
  Game->RequestConfig(callback, fail, false);
  EXPECT_EQ(Received, "failed");
}

}  // namespace
}  // namespace Quib
