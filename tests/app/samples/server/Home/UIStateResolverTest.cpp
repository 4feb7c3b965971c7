// Opening screens of one feature from another one, for example a store.
#include "app/samples/server/Catalogue.h"
#include "framework/UI/UIContext.h"
#include "protocol/player_store.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/Store/PlayerItemStore.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

struct UIStateResolverTest : StartedGame {
  std::string Opened;  // all states since the last `Take`, with their contexts

  void SetUp() override {
    Server.World()->Of<Samples::LockedFeatures>().insert("alliance_wars");
    Start();
    ASSERT_TRUE(GoHome());
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        [this](const std::string&, const std::string& next, int32_t layer, const Engine::Any& context) {
          if (layer == UILayerConstants::LOADING_ZIPPLET_LAYER_NUMBER) return;  // shown during slow requests
          Opened += next;
          if (auto* store = context.As<Morvent::UIContext>()) Opened += " " + (*store)["context"];
          if (auto* message = context.As<GenericMessagePopupData>()) Opened += " " + message->Title;
        });
  }
  std::string Take() {
    Wait(1);
    return std::exchange(Opened, "");
  }
};

TEST_F(UIStateResolverTest, StoresAndWheelsCanBeOpened) {
  UIStateResolver::GoToStore(EStoreIdentifier::AllianceWars);
  EXPECT_EQ(Take(), "SHOP_GENERIC AllianceWars");
  auto store = std::make_shared<PlayerItemStore>(Client::TPlayerStore());
  store->StoreIdentifier = EStoreIdentifier::AllianceWars;
  UIStateResolver::GoToStore(store);
  EXPECT_EQ(Take(), "ALLIANCE_WARS_STORE");
  UIStateResolver::GotoGacha("");
  EXPECT_EQ(The<GachaFacade>()->CurrentGachaTag(), "gacha_premium");
  EXPECT_EQ(Take(), "GACHA");
}

TEST_F(UIStateResolverTest, APopupExplainsWhyTheWarCannotBeOpened) {
  using enum EAllianceWarsStatus;
  const std::pair<EAllianceWarsStatus, const char*> reasons[] = {{ERROR_MISSING_EVENT, "no_war"},
                                                                 {ERROR_PLAYER_NOT_IN_ALLIANCE, "not_in_alliance"},
                                                                 {ERROR_PLAYER_NOT_PARTICIPATING, "not_enlisted"},
                                                                 {EVALUATING, ""},
                                                                 {AVAILABLE, "no_war"}};
  const auto wars = The<AllianceWarsFacade>();
  UIStateResolver::GoToAllianceWars(1);
  EXPECT_NE(Take().find("locked"), std::string::npos);
  Morvent::UIManager::Instance().DisableLayer(1);
  Take();
  InventoryItemsMessage message;
  message.Items.push_back(std::make_shared<PlayerItem>("1", "1", EPlayerItemType::AllianceWarsUnlocker, 0));
  The<FeatureItemService>()->UpdatePlayerFeatures(message);
  for (const auto& [status, reason] : reasons) {
    wars->EventStatus = status;
    UIStateResolver::GoToAllianceWars(1);
    const std::string reported = Take();
    EXPECT_NE(reported.find(reason), std::string::npos) << reported;
    EXPECT_EQ(reported.empty(), status == EVALUATING) << reported;
    Morvent::UIManager::Instance().DisableLayer(1);
    Take();
  }
}

}  // namespace
}  // namespace Quib
