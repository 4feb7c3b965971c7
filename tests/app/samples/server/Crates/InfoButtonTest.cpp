// The popup with details of a crate, and the data that it gets.
#include "protocol/matchmaking.h"
#include "protocol/shared_crates.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Crates/CrateInfoPopupContexts.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using InfoButtonTest = StartedGame;

// Asks for the info popup of two crates, each through three kinds of context, and compares the UI
// state that becomes active. One crate object serves both the inventory and the bank context,
// while the matchmaking entry gets nothing but the crate's identifier. Nothing closes a popup
// between the checks, so each one reads the state that is active on layer 2 at that moment.
TEST_F(InfoButtonTest, CratesWithRestrictionsHaveTheirOwnPopup) {
  Start();
  ASSERT_TRUE(GoHome());
  const Engine::Ref<InfoButtonFacade> buttons = ServiceLookup();
  const auto bank = The<BankFacade>()->GetSelectedBank();
  // Runs a single frame after the request, so a popup that took longer to become active would fail
  // the check.
  const auto popupOf = [&](const auto& context) {
    buttons->ShowInfoPopup(context);
    App->Frame();
    return UIManagerUtils::GetActiveStateOnLayer(2);
  };
  for (const auto& [crateId, popup] :
       std::map<std::string, std::string>{{"crate_wood", ""}, {"crate_gold", "BRAWL_RESTRICTIONS_INFO_POPUP"}}) {
    Client::TSharedCrate record;
    record.ItemId = crateId;
    const auto crate = std::make_shared<CrateDataInfo>(std::make_shared<PlayerItemCrate>(record), ServiceLookup(),
                                                       ServiceLookup(), ServiceLookup());
    Client::TMatchmakingEntry rival;
    rival.CrateIdentifier = crateId;
    // With crate_wood each context keeps its usual state; with crate_gold all three must give
    // BRAWL_RESTRICTIONS_INFO_POPUP instead.
    const auto expected = [&](const char* usual) { return popup.empty() ? usual : popup; };
    EXPECT_EQ(popupOf(CrateInfoPopupContext{{}, crate}), expected("GENERIC_INFO_POPUP_CRATE"));
    EXPECT_EQ(popupOf(BankCrateInfoPopupContext{.CrateData = crate, .BankData = bank}),
              expected("GENERIC_INFO_POPUP_BANK_CRATE"));
    EXPECT_EQ(popupOf(std::make_shared<MatchmakingEntry>(rival)), expected("GENERIC_INFO_POPUP_MATCHMAKING_CRATE"));
  }
}

}  // namespace
}  // namespace Quib
