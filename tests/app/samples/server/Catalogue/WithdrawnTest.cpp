// The server's data may refer to something that no longer exists, or doesn't exist yet: only that may be missing, and
// nothing else.
#include "app/samples/server/Campaigns.h"
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/Gadgets.h"
#include "app/samples/server/Profiles.h"
#include "app/samples/server/StatBoosts.h"
#include "app/samples/server/Towers.h"
#include "engine/assets/Scenes.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gadgets/Inventory/GadgetChoice.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Features/Tower/EnduranceTowerBattleModeFacade.h"
#include "source/Features/Tower/EnduranceTowerFacade.h"
#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/Screen/EnduranceTowerFloorButtonViewModel.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Screens/InfoButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"
#include "tests/support/Town.h"

namespace Quib {
namespace {

using Morvent::UIManager;

struct Withdrawn {
  const char* Name;
  void (*Prepare)(PlayedWar& game);  // before the game starts
  void (*Play)(PlayedWar& game);     // at home
  friend std::ostream& operator<<(std::ostream& out, const Withdrawn& row) { return out << row.Name; }
};

void Nothing(PlayedWar&) {}

// ---- Characters

void WithdrawSpeaker(PlayedWar& game) {
  auto catalogue = game.Server.World().Of<Samples::Catalogue>();
  std::erase_if(catalogue->Models.CharacterListResponse->CharacterList,
                [](const auto& character) { return character.Id == "sage"; });
  catalogue->Publish();
}

void LoseRivalsFighter(PlayedWar& game) {
  game.Server.RunAsPlayer([](Samples::ServerCall& call) {
    auto& profile = Samples::ListedProfile(call.World, "marlow");
    profile.Name = "Marlow";
    auto& unknown = profile.Characters.emplace_back(profile.Characters.at(0));
    unknown.Id = "nobody";
    profile.Pvp->LastBattleCharacterIds = {"nobody", std::string(profile.Characters.at(0).Id)};
  });
}
void LookAtRival(PlayedWar& game) {
  UIManager::Instance().ChangeState("PLAYER_PROFILE", std::string("marlow"));
  EXPECT_TRUE(game.App->FramesUntil([] { return Hands::CanRead("Marlow"); })) << Hands::Texts();
}

template <class Stages>
void LendNone(Stages& stages, const std::string& id) {
  for (auto& stage : stages) {
    if (stage.Id != id) continue;
    auto& fighters = stage.PredefinedAttackers;
    ASSERT_FALSE(fighters.empty());
    fighters.push_back(fighters[0]);
    fighters[0].CharacterId = "nobody";
  }
}
void LendNoneInCampaign(PlayedWar& game) {
  game.Server.Player().Of<Samples::CampaignProgress>()->Stages = {{"stage_pier", {.Stars = 3}},
                                                                  {"stage_lighthouse", {.Stars = 3}}};
  LendNone(game.Server.World().Of<Samples::Campaigns>()->Models.ListStagesResponse->StageList, "stage_island");
}
void ChooseTeamInCampaign(PlayedWar& game) {
  ModePlayer::Stage = "stage_island";
  ModePlayer::Begin("campaign");
  EXPECT_TRUE(game.App->FramesUntil([] { return Hands::CanSee("SET_ATTACKERS"); })) << Hands::Texts();
  Hands::Wait(1);
}
void LendNoneInTower(PlayedWar& game) {
  const auto towers = game.Server.World().Of<Samples::Towers>();
  for (auto& floor : towers->Offered.EnduranceTowers[0].Floors) LendNone(floor.Stages, "lamp");
}
void ChooseTeamInTower(PlayedWar& game) {
  const auto towers = The<EnduranceTowerFacade>();
  ASSERT_TRUE(game.App->FramesUntil([&] { return towers->GetMainEnduranceTowerEvent() != nullptr; }));
  const auto event = towers->GetMainEnduranceTowerEvent();
  towers->SetCurrentEnduranceTowerEventInfo(event);
  The<EnduranceTowerBattleModeFacade>()->SelectEnduranceTowerStage(event->EnduranceTower->Floors.at(1)->Stages.at(0));
  EXPECT_TRUE(game.App->FramesUntil([] { return Hands::CanSee("SET_ATTACKERS"); })) << Hands::Texts();
  Hands::Wait(1);
}

void LoseAllEnemies(PlayedWar& game) {
  game.Server.AlterResponses([](Client::TBase& record) {
    auto* campaigns = dynamic_cast<Client::TListFixedCampaignModelsResponse*>(&record);
    if (!campaigns) return;
    for (auto& stage : campaigns->ListStagesResponse->StageList) {
      for (auto& enemy : stage.Defenders) enemy.CharacterId = "nobody";
    }
  });
}
void RemoveAllEnemies(PlayedWar& game) {
  UnseenBattle::IsStageSeen = true;
  ModePlayer::Begin("campaign");
  EXPECT_TRUE(game.App->FramesUntil([] { return Hands::CanTap("OK"); })) << Hands::Texts();
  Hands::Tap("OK");
  EXPECT_TRUE(game.App->FramesUntil([&game] { return game.State() == GameState::Home; })) << Hands::Texts();
  UnseenBattle::IsStageSeen = false;
}

// ---- Gadgets and buffs

void LookAtLentGadgets(PlayedWar&) {
  GIPredefinedAttacker judge;
  judge.CharacterId = "judge";
  judge.Level = judge.Quality = judge.Evolution = 1;
  judge.BattleGadgets.emplace_back().SetId = "nothing";
  UIManager::Instance().ChangeState("POPUP_ADVANCED_CHARACTER_INFO",
                                    PredefinedAttackerCharacterAttributeData::Of(judge, *The<GameItemFacade>()));
  Hands::Wait(1);
  EXPECT_TRUE(Hands::CanRead("Judge")) << Hands::Texts();
}

void WearFive(PlayedWar& game) {
  auto owned = game.Server.Player().Of<Samples::PlayerGadgets>();
  const auto original = owned->All.at(0);
  for (int32_t slot = 0; slot < 5; ++slot) {
    auto& gadget = owned->All.emplace_back(original);
    gadget.PlayerGadgetId = "worn_" + std::to_string(slot);
    gadget.EquippedByCharacter = "chief";
    gadget.EquippedSlot = slot;
  }
}
void TapFifth(PlayedWar& game) {
  ASSERT_TRUE(game.App->FramesUntil([] { return The<GadgetService>()->IsListGadgetsRequestDone; }));
  The<CollectionFacade>()->SelectCharacter("chief");
  UIManager::Instance().ChangeState("GADGETS_INVENTORY");
  Hands::Wait();
  const auto worn = The<GadgetService>()->GetGadgetsEquippedByCharacter("chief");
  EXPECT_EQ(worn.size(), 5u);
  for (GadgetChoice* choice : Engine::Scenes::FindAll<GadgetChoice>()) {
    for (const auto& gadget : worn) {
      choice->PickGadget(gadget);
      Hands::Wait(0.1f);
      EXPECT_LT(choice->Slot, 4);
    }
  }
}

void BuyBoostAboveAll(PlayedWar& game) {
  game.Server.Player().Of<Samples::PlayerStatBoosts>()->Levels["north_attackers"]["attack"] = 99;
}
void LookAtBoostsAndHandThemBack(PlayedWar& game) {
  ASSERT_TRUE(game.Fight("campaign") && game.Leave() && game.GoHome());
  Town::GoTo("StatBoost");
  Hands::Tap("ARENA BOOSTS");
  Hands::Wait();
  EXPECT_TRUE(Hands::CanSee("STAT_BOOST_MAIN_MENU") && Hands::CanRead("5/5")) << Hands::Texts();
  Hands::Tap("Reset");
  Hands::Wait();
  Hands::Tap("Reset");
  Hands::Wait();
  game.WaitForResponses();
  EXPECT_EQ(game.Server.Player().Of<Samples::PlayerStatBoosts>()->Levels["north_attackers"]["attack"], 0);
}

// ---- Places

void EnterWarWithoutMap(PlayedWar& game) {
  ASSERT_TRUE(game.GoToWar());
  game.Server.World().Of<Samples::War>()->Offered.AllianceWarConfig->WarMap = Client::Nested<Client::TWarMap>();
  The<QuibStateManager>()->RequestStateChange(GameState::AllianceWars);
  EXPECT_TRUE(game.App->FramesUntil([] { return Hands::CanTap("OK"); })) << Hands::Texts();
}

void AssignCrateToUnknownBank(PlayedWar&) {
  const auto crates = The<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate);
  Morvent::MessageRouter::RaiseMessage(AssignCrateMessage{.Assigned = true, .CratePlayerItem = crates.at(0)});
  Hands::Wait();
}

void AddFloorBelow(PlayedWar& game) {
  const auto towers = The<EnduranceTowerFacade>();
  ASSERT_TRUE(game.App->FramesUntil([&] { return towers->GetMainEnduranceTowerEvent() != nullptr; }));
  towers->SelectEnduranceTower(towers->GetMainEnduranceTowerEvent());
  const auto ownFloor = [] {
    for (const auto* floor : Engine::Scenes::FindAll<EnduranceTowerFloorButtonViewModel>()) {
      if (floor->IsShown() && floor->IsCurrentFloor) return floor->FloorNumber.Value();
    }
    return std::string();
  };
  ASSERT_TRUE(game.App->FramesUntil([&] { return ownFloor() == "1"; }));
  {
    const auto reported = game.Server.World().Of<Samples::Towers>();
    auto& floors = reported->Offered.EnduranceTowers[0].Floors;
    const auto floor = floors[0];
    for (int32_t i = 0; i < 5; ++i) floors.insert(floors.begin(), floor)->Id = "new_" + std::to_string(i);
  }
  towers->GetEnduranceTowerEvent("another");  // reloads all towers
  game.WaitForResponses();
  towers->OnEnduranceTowerStatesUpdated.Raise();
  EXPECT_TRUE(game.App->FramesUntil([&] { return ownFloor() == "6"; })) << ownFloor();
  Hands::Wait(1);
  EXPECT_TRUE(Hands::CanRead("Floor 6") && Hands::CanTap("Battle")) << Hands::Texts();
}

void WithdrawArtOfTowers(PlayedWar& game) {
  auto catalogue = game.Server.World().Of<Samples::Catalogue>();
  std::erase_if(catalogue->Models.AssetListResponse->AssetList,
                [](const auto& asset) { return asset.Id.starts_with("tower_"); });
  catalogue->Publish();
}
void EnterTowerWithoutWaiting(PlayedWar& game) {
  const auto towers = The<EnduranceTowerFacade>();
  ASSERT_TRUE(game.App->FramesUntil([&] { return towers->GetMainEnduranceTowerEvent() != nullptr; }));
  towers->SelectEnduranceTower(towers->GetMainEnduranceTowerEvent());
  game.WaitForResponses();
  Hands::Wait(3);
  EXPECT_FALSE(game.Shows("BLOCKER_LOADING"));
  EXPECT_FALSE(Engine::Scenes::FindAll<EnduranceTowerFloorButtonViewModel>().empty());
}

// ---- Items

void RequestPromotionWithoutPrice(PlayedWar& game) {
  std::vector<StoreFacade::Card> promotions;
  The<StoreFacade>()->GetStoreProductsNonAlloc(EStoreIdentifier::PromotionRotation, promotions);
  promotions.at(0)->DropCost = nullptr;
  The<InfoButtonFacade>()->ShowInfoPopup(promotions.at(0));
  Hands::Wait();
  game.WaitForResponses();
  EXPECT_TRUE(Hands::CanRead("Judge, promotion 2: 100.00%") && !Hands::CanRead("200")) << Hands::Texts();
}

void OfferUnknownEnergy(PlayedWar& game) {
  UIManager::Instance().ChangeState("BUY_ENERGY_POPUP", std::string("energy"));
  Hands::Wait();
  Morvent::MessageRouter::RaiseMessage(InventoryItemsMessage());
  Hands::Wait();
  EXPECT_TRUE(game.IsHome()) << Hands::Texts();
}

constexpr Withdrawn _rows[] = {{"TutorialSpeaker", &WithdrawSpeaker, &Nothing},
                               {"FighterOfAnotherPlayer", &LoseRivalsFighter, &LookAtRival},
                               {"FighterLentInCampaign", &LendNoneInCampaign, &ChooseTeamInCampaign},
                               {"FighterLentInTower", &LendNoneInTower, &ChooseTeamInTower},
                               {"EnemiesOfStage", &LoseAllEnemies, &RemoveAllEnemies},
                               {"SetOfLentGadget", &Nothing, &LookAtLentGadgets},
                               {"SlotOfGadget", &WearFive, &TapFifth},
                               {"LevelOfBoost", &BuyBoostAboveAll, &LookAtBoostsAndHandThemBack},
                               {"MapOfWar", &Nothing, &EnterWarWithoutMap},
                               {"BankOfCrate", &Nothing, &AssignCrateToUnknownBank},
                               {"FloorOfTower", &Nothing, &AddFloorBelow},
                               {"ArtOfTower", &WithdrawArtOfTowers, &EnterTowerWithoutWaiting},
                               {"PriceOfPromotion", &Nothing, &RequestPromotionWithoutPrice},
                               {"Energy", &Nothing, &OfferUnknownEnergy}};

struct WithdrawnTest : PlayedWar, testing::WithParamInterface<Withdrawn> {
  void SetUp() override {
    GetParam().Prepare(*this);
    PlayedWar::SetUp();
  }
};
INSTANTIATE_TEST_SUITE_P(Of, WithdrawnTest, testing::ValuesIn(_rows), [](const auto& row) { return row.param.Name; });

TEST_P(WithdrawnTest, MissingContentIsLeftOut) {
  GetParam().Play(*this);
  EXPECT_TRUE(GoHome()) << Texts();
}

}  // namespace
}  // namespace Quib
