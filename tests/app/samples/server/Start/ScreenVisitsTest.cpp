// After the tenth visit to a screen there must be no more objects and no more references to assets than after the
// first.
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Home/UIStateResolver.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Store/EnergyOffer.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/Living.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

// Opens each screen of a table ten times and checks that the visits leave nothing behind. A Visit
// pairs the name of a UI state with a function that leads there; the test calls it, waits until
// the state is shown, then leaves and goes home. CountLiving is read at home after the first visit
// and after the tenth, so what the first visit loads for good is part of the baseline.
struct Visit {
  const char* State;
  void (*Open)();
};
// GoogleTest prints the parameter of a failed test with this operator, so the message names the
// screen.
std::ostream& operator<<(std::ostream& out, const Visit& call) { return out << call.State; }

void Go(const char* state) { Morvent::UIManager::Instance().ChangeState(state); }
void GoToStage() {
  const auto campaigns = The<CampaignBattleModeFacade>();
  campaigns->SelectStage(campaigns->GetStageById("stage_pier"));
}
// The store must have at least one card: at(0) throws for an empty list, which fails the test
// instead of reading beyond the end.
void Explain(EStoreIdentifier store) {
  std::vector<StoreFacade::Card> cards;
  The<StoreFacade>()->GetStoreProductsNonAlloc(store, cards);
  The<InfoButtonFacade>()->ShowInfoPopup(cards.at(0));
}

// State is also the name of the test, so it must be unique in this table and consist of letters,
// digits and underscores.
constexpr Visit _visits[] = {
    {"SHOP", [] { Go("SHOP"); }},
    {"SHOP_GENERIC", [] { Go("SHOP_GENERIC"); }},
    {"SHOP_BUILDINGS",
     [] {
       Go("SHOP_GENERIC");
       Hands::Wait();
       Go("SHOP_BUILDINGS");
     }},
    {"BUY_ENERGY_POPUP", [] { OfferEnergy("campaign_energy"); }},
    {"GACHA", [] { Go("GACHA"); }},
    {"GACHA_INFO",
     [] {
       Go("GACHA");
       Hands::Wait(1);
       Go("GACHA_INFO");
     }},
    {"PRIZE_CHARACTER", [] { DeepLinkManager::Instance().OpenInternalLink("fablorn://unlock?character=ember"); }},
    {"BANK_MANAGER_POPUP", &UIStateResolver::GoToBankManager},
    {"PRIZE_BATTLE", [] { Go("PRIZE_BATTLE"); }},
    {"BATTLE_LOG", [] { Go("BATTLE_LOG"); }},
    {"SET_ATTACKERS", &GoToStage},
    {"CHARACTER_SELECT_POPUP",
     [] {
       // The button for adding a hero belongs to the screen of the stage, so the tap has to wait
       // until that screen has had time to open.
       GoToStage();
       Hands::Wait(1);
       Hands::Tap("Add a hero");
     }},
    {"GENERIC_INFO_POPUP_STORE", [] { Explain(EStoreIdentifier::PromotionRotation); }},
    {"GENERIC_INFO_POPUP_GACHA_WHEEL",
     [] { The<InfoButtonFacade>()->ShowInfoPopup(The<GachaFacade>()->CurrentGacha()); }},
    {"FIND_RESOURCES", [] { The<ResourceSearchFacade>()->FindResources(FindResourcesContext{"gold"}); }},
    {"PROMOTION_AVAILABLE_INFO_POPUP", [] { Go("PROMOTION_AVAILABLE_INFO_POPUP"); }},
};

struct ScreenVisitsTest : PlayedModes, testing::WithParamInterface<Visit> {};

TEST_P(ScreenVisitsTest, TheTenthVisitCostsNoMoreThanTheFirst) {
  std::pair<size_t, int32_t> first;
  for (int32_t visit = 1; visit <= 10; ++visit) {
    GetParam().Open();
    ASSERT_TRUE(App->FramesUntil([] { return Shows(GetParam().State); })) << Texts();
    // The stay grows from 1.1 seconds at the first visit to 2 seconds at the tenth, so the visits
    // end at different moments.
    Wait(1 + 0.1f * float(visit));  // also leaves the screen during an animation
    Locator().Resolve<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome()) << Texts();
    // Counts only once the player is home again, so both counts are taken in the same place and
    // the open screen isn't included.
    if (visit == 1) first = CountLiving();
  }
  // Compares for equality, so a count that has fallen since the first visit fails as well.
  EXPECT_EQ(CountLiving(), first);
}
INSTANTIATE_TEST_SUITE_P(Screens, ScreenVisitsTest, testing::ValuesIn(_visits),
                         [](const auto& visit) { return visit.param.State; });

}  // namespace
}  // namespace Quib
