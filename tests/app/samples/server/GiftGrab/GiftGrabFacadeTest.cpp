// The facade for the game with hidden gifts: updating the rules, entering, paying.
#include "source/Features/GiftGrab/GiftGrabFacade.h"

#include <algorithm>
#include <random>

#include "app/samples/server/Catalogue.h"
#include "app/samples/server/GiftGrab.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Store.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleManager.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Features/GiftGrab/GiftGrabConfig.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Features/GiftGrab/GiftGrabStatus.h"
#include "source/Features/ResourceSearch/ResourceSearchStates.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/IconLocation.h"
#include "source/Game/Dialogs/ActionDialogHelper.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "tests/support/ClockedGame.h"
#include "tests/support/SameAmounts.h"

namespace Quib {
namespace {

struct GiftGrabFacadeTest : ClockedGame {
  static constexpr const char *Evaluate = "/giftGrab/evaluate", *Rules = "/giftGrab/getConfig";
  Engine::Ref<GiftGrabFacade> Game;
  std::string Received;

  GiftGrabFacadeTest() { Server.World()->Of<Samples::LockedFeatures>().insert("gift_grab"); }
  void Begin(int64_t time) {
    ASSERT_TRUE(ClockedGame::Begin(time));
    Game = Locator().Resolve<GiftGrabFacade>();
  }
  void Unlock() {
    InventoryItemsMessage message;
    message.Items.push_back(std::make_shared<PlayerItem>("1", "1", EPlayerItemType::GiftGrabUnlocker, 0));
    Service<FeatureItemService>()->UpdatePlayerFeatures(message);
    ASSERT_TRUE(App->FramesUntil([this] { return Game->CurrentStatus() && Game->CurrentConfig(); }));
  }
  GiftGrabFacade::Entered Enters() {
    return [this](const auto&) { Received = "entered"; };
  }
  GiftGrabFacade::Failed Fails() {
    return [this](const auto*) { Received = "failed"; };
  }
  std::string Respond() {
    App->FramesUntil([this] { return !Received.empty(); }, 2000);
    return std::exchange(Received, "");
  }
  std::string Exit() {
    Game->RequestExit(
        [this](const GiftGrabFacade::Drops& drops) { Received = std::to_string(drops.size()) + " gifts"; }, Fails());
    return Respond();
  }
};

TEST_F(GiftGrabFacadeTest, TheRulesAreUpdatedOnceTheGameIsUnlocked) {
  Begin(Midnight - 40 * Minute);
  Play(15 * 60);
  Game->TryToEnterGiftGrab(Enters(), Fails());
  EXPECT_EQ(Respond(), "failed");
  EXPECT_TRUE(
      std::ranges::none_of(Server.RequestedPaths(), [](const auto& path) { return path.starts_with("/giftGrab/"); }));

  Unlock();
  Play(21 * 60);
  EXPECT_EQ(Server.Count(Rules), 3);
  EXPECT_EQ(Server.Count(Evaluate), 1);
  Server.Refuse(Evaluate, Client::TECustomErrorType::ERROR_GIFT_GRAB_ACCESS_DENIED);
  Play(double(Midnight - Server.Time()) / Second + 5);
  EXPECT_EQ(Server.Count(Evaluate), 2);
  EXPECT_TRUE(Game->FeatureAccessDenied);
  Play(10 * 60);
  EXPECT_EQ(Server.Count(Evaluate), 3);
  EXPECT_FALSE(Game->FeatureAccessDenied);
  EXPECT_EQ(Game->CurrentStatus()->NextReset, Midnight + Day);
}

TEST_F(GiftGrabFacadeTest, TheFirstRunIsFreeAndTheNextNeedsConfirmation) {
  Begin(Midnight);
  Unlock();
  EXPECT_EQ(Game->GetPlayAgainPrice()->Amount, 0);
  Game->RequestEnterGiftGrab(Enters(), Fails());
  EXPECT_EQ(Respond(), "entered");
  Server.InjectFault("/giftGrab/exit", Samples::Fault::Garbled);
  EXPECT_EQ(Exit(), "failed");
  ASSERT_TRUE(App->FramesUntil([this] { return !Game->CurrentStatus()->IsGiftGrabRunning; }));

  const int32_t gems = OwnAmounts(Server).at("gems");
  Game->TryToEnterGiftGrab(Enters(), Fails());
  ASSERT_TRUE(App->FramesUntil([] { return Shows(ActionDialogHelper::GetUIState(1)); }));
  const auto request = UIManagerUtils::GetContextForState(ActionDialogHelper::GetUIState(1)).Get<ActionDialogContext>();
  EXPECT_EQ(request.MaterialId + " " + request.MaterialAmount, "gems 5");
  EXPECT_EQ(OwnAmounts(Server).at("gems"), gems);
  request.ConfirmActionCallback();
  EXPECT_TRUE(
      App->FramesUntil([] { return Locator().Resolve<QuibStateManager>()->CurrentState() == GameState::GiftGrab; }));

  const GiftGrabFacade::Status run = Game->CurrentStatus();
  Game->RequestEvaluateGiftGrab(false);  // like a request from before the run, whose response doesn't contain it
  WaitForResponses();
  EXPECT_EQ(Game->CurrentStatus(), run);
}

TEST_F(GiftGrabFacadeTest, AfterARunOnAnotherDeviceTheNextPriceIsShown) {
  Begin(Midnight);
  Unlock();
  ASSERT_EQ(Game->GetPlayAgainPrice()->Amount, 0);
  const auto isRequested = [this] {
    Game->TryToEnterGiftGrab(Enters(), Fails());
    const bool isRequested = App->FramesUntil([] { return Shows(ActionDialogHelper::GetUIState(1)); });
    Morvent::UIManager::Instance().DisableLayer(1);
    WaitForResponses();
    return isRequested;
  };
  const auto report = [this](std::function<void(Client::TGiftGrabEvaluateResponse&)> change) {
    Server.AlterResponses([change](Client::TBase& record) {
      if (auto* response = dynamic_cast<Client::TGiftGrabEvaluateResponse*>(&record)) change(*response);
    });
  };
  report([](auto& reported) { reported.TimesPlayed = 1; });
  EXPECT_TRUE(isRequested());
  report([](auto& reported) { reported = {}; });
  EXPECT_TRUE(isRequested()) << "the response was empty";
  for (const auto fault : {Samples::Fault::Refused, Samples::Fault::Fails}) {
    Server.InjectFault(Evaluate, fault, 1000);
    EXPECT_TRUE(isRequested());
    EXPECT_FALSE(Shows(UIStateConstants::ERROR)) << "the error message would restart the game";
    Server.ClearFaults();
  }

  Server.RunAsPlayer([](Samples::ServerCall& call) { Samples::Take(call, "gems", 100); });
  Service<InventoryService>()->UpdatePlayerModels({});
  ASSERT_TRUE(App->FramesUntil([this] { return OwnAmounts(Server).at("gems") == 0; }));
  Game->TryToEnterGiftGrab({}, {});
  ASSERT_TRUE(App->FramesUntil([] { return Shows(ResourceSearchStates::FIND_RESOURCES); }));
  Locator().Resolve<BackButtonFacade>()->GoBack();
  WaitForResponses();
  Play(1);
  EXPECT_FALSE(Shows(ResourceSearchStates::FIND_RESOURCES)) << "it must not open again";
}

// Enters, picks cards, pays after busts and leaves at random. About a third of the calls fail in some way.
TEST_F(GiftGrabFacadeTest, AfterRandomErrorsTheItemsMatchTheServer) {
  using Samples::Fault;
  Begin(Midnight);
  Unlock();
  std::mt19937 random(4);
  std::map<std::string, int32_t> responses;
  for (int step = 0; step < 120; ++step) {
    if (step % 12 == 0) Sleep(Day);
    if (random() % 3 == 0)
      Server.InjectFault("/giftGrab/",
                         std::array{Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled}[random() % 4]);
    const GiftGrabFacade::Status& status = Game->CurrentStatus();
    if (status->InstanceId.empty() || !status->IsGiftGrabRunning) {
      Game->RequestEnterGiftGrab(Enters(), Fails());
    } else if (random() % 5 == 0) {
      Game->RequestExit([this](const auto&) { Received = "exit"; }, Fails());
    } else if (random() % 3 == 0) {
      Game->RequestRecoverFromBust(status->InstanceId, [this] { Received = "on"; }, Fails());
    } else {
      Game->RequestCardHit(
          int32_t(random() % 4), status->InstanceId, [this](const auto&) { Received = "hit"; }, Fails());
    }
    ++responses[Respond()];
    WaitForResponses();
    Server.ClearFaults();
    ASSERT_TRUE(GoHome());  // some popups restart the game
    Game = Locator().Resolve<GiftGrabFacade>();
    if (!Game->CurrentStatus()) Unlock();
    ASSERT_EQ(OwnAmounts(Server), ServersAmounts(Server)) << step;
  }
  for (const char* button : {"entered", "exit", "on", "hit", "failed"}) EXPECT_GT(responses[button], 0) << button;
  EXPECT_EQ(responses[""], 0);
}

TEST_F(GiftGrabFacadeTest, WithoutEnoughGemsThePlayerSeesWhereToFindThem) {
  Begin(Midnight);
  Unlock();
  Game->CallGenericActionDialog({"gems", 1'000'000}, {});
  EXPECT_TRUE(App->FramesUntil([] { return Shows(ResourceSearchStates::FIND_RESOURCES); }));
  EXPECT_FALSE(Shows(ActionDialogHelper::GetUIState(1)));
}

TEST_F(GiftGrabFacadeTest, APriceIsFormattedAsInTheStore) {
  Begin(Midnight);
  Unlock();
  Game->CallGenericActionDialog({"gold", 2000}, {.DialogueTitleLocKey = "Again?"});
  EXPECT_TRUE(App->FramesUntil([] { return CanRead("2,000"); })) << Texts();
}

TEST_F(GiftGrabFacadeTest, TheSceneLoadsThePicturesOfTheGifts) {
  Begin(Midnight);
  Unlock();
  const auto addBundle = [this](const std::string& name, const std::string& asset, const std::string& text) {
    Folder.Write(asset, text);
    const std::string bundle = Engine::Device().DataFolder + "/AssetBundles/" + name;
    Engine::Bundle::Pack(bundle, {Folder.Path + "/" + asset});
    const uint32_t check = Engine::Crc32OfFile(bundle);
    AssetBundleManager::Instance().FileSystem().AddFile(std::make_shared<BundleEntry>(name, check, check, "1"), true);
  };
  addBundle(TryGetBundleNameFromGameItemId("iron").value(), "iron.txt", "an icon");
  addBundle("gifts/room", "gift_room.scene", R"({ "type": "Scene", "objects": [{ "name": "Cards" }] })");
  addBundle("gifts/door", "gift_door.scene", R"({ "type": "Scene", "objects": [{ "name": "Door",
      "GiftGrabBundleSceneLoader": { "_sceneName": "gift_room", "_sceneBundlePath": "gifts/room" } }] })");
  AssetBundleLoadFacade::AssetLoader().LoadSceneAsync("gift_door", Engine::SceneMode::Additive, "gifts/door");
  EXPECT_TRUE(App->FramesUntil([] { return Engine::Scenes::FindObject("Cards") != nullptr; }));
  EXPECT_TRUE(Engine::AssetSearch::Find("iron.txt", Engine::WantedAsset::Of<Engine::TextAsset>()));
}

TEST_F(GiftGrabFacadeTest, TheFirstLoginOfAPeriodShowsThePopupOnce) {
  static constexpr const char* popup = GiftGrabStates::GIFT_GRAB_FIRST_LOGIN_POPUP;
  Server.World()->Of<Samples::GiftGrabRules>().GiftGrabConfig->ShowFirstLoginPopup = true;
  Begin(Midnight - Hour);
  Unlock();
  EXPECT_TRUE(App->FramesUntil([] { return Shows(popup); }));
  Morvent::UIManager::Instance().DisableLayer(2);
  Play(11 * 60);
  EXPECT_FALSE(Shows(popup));
  Play(50 * 60);
  EXPECT_TRUE(Shows(popup));
}

}  // namespace
}  // namespace Quib
