// The effects of the sample's gadgets on their characters, and how screens show them.
#include "app/samples/server/Gadgets.h"
#include "client/ServiceResponse.h"
#include "client/ThriftConvert.h"
#include "protocol/envelope.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Features/Characters/Entities/CharacterStatsViewModel.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Gadgets/GadgetsConstants.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Catalogue/Models/GIGadgetRarity.h"
#include "source/Game/Catalogue/Models/GIGadgetSet.h"
#include "source/Game/Inventory/Items/PlayerItemGadget.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using Battle::CustomFloat;
using Battle::EStatBoostType;
using Client::TEBlockedReason;

// The sets are "guard"; "storm" with effects for 2 and 4 gadgets; and "thunder", which is based on "storm" and has one
// effect that only the chief can use.
struct WornGadgetsTest : StartedGame {
  Engine::Ref<GadgetService> Gadgets;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Gadgets = Service<GadgetService>();
    ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->IsListGadgetsRequestDone; }));
  }
  void Wear(const std::string& hero, std::initializer_list<const char*> ids) {
    for (int32_t slot = 0; const char* id : ids) Gadgets->Equip(slot++, id, hero);
  }
  GadgetService::Set Set(const char* name) { return Gadgets->GetGadgetSetById(std::string("set_") + name); }
};

TEST_F(WornGadgetsTest, AListThatFailsAtTheStartIsLoadedLater) {
  Server.InjectFault("/gadgets/listPlayerGadgets", Samples::Fault::Refused);
  Start();
  ASSERT_TRUE(GoHome());
  Gadgets = Service<GadgetService>();
  App->FramesUntil([&] { return Server.Count("/gadgets/listPlayerGadgets") == 2; });
  EXPECT_TRUE(App->FramesUntil([&] { return !Gadgets->GetPlayerGadgets().empty(); }, 1500));
}

// Only the list of gadgets describes such a gadget.
TEST_F(WornGadgetsTest, AGadgetOfAnUnknownKindReloadsTheList) {
  Client::TPlayerGadget gadget = Samples::PlayerGadgets().All[0];
  gadget.PlayerGadgetId = "newest";
  gadget.GadgetSetId = "set_of_today";
  Client::TResponseWrapper reply;
  reply.RequestItemDrops.emplace_back().PlayerGadget = gadget;
  const int32_t lists = Server.Count("/gadgets/listPlayerGadgets");
  Locator().Resolve<ClientServices>()->PassOnChanges(
      Client::TypedParsedServiceResponse<Client::TBase>(Client::ThriftConvert::SerializeObject(reply)));
  EXPECT_TRUE(App->FramesUntil([&] { return Server.Count("/gadgets/listPlayerGadgets") > lists; }, 1500));
}

TEST_F(WornGadgetsTest, ASlowListIsRequestedOnce) {
  const int32_t lists = Server.Count("/gadgets/listPlayerGadgets");
  Server.DelayResponses("/gadgets/listPlayerGadgets", 1'000'000);
  Gadgets->MarkListOutdated();
  Play(35, true);
  Server.DelayResponses("/gadgets/listPlayerGadgets", 0);
  WaitForResponses();
  Play(15);
  EXPECT_EQ(Server.Count("/gadgets/listPlayerGadgets"), lists + 1);
}

TEST_F(WornGadgetsTest, GadgetsAlsoCountForTheBaseOfTheirSet) {
  Wear("judge", {"my_gadget_2", "my_gadget_3", "my_gadget_5", "my_gadget_6"});  // two of storm, two of thunder
  EXPECT_EQ(Gadgets->CurrentGadgetsCountBySet("judge", *Set("storm")), 4);
  EXPECT_EQ(Gadgets->CurrentGadgetsCountBySet("judge", *Set("thunder")), 2);
  auto boosts = Gadgets->GetTotalGadgetBoostsByCharacter("judge");
  EXPECT_EQ(boosts[EStatBoostType::Attack], CustomFloat(250 + 750, -4));
  // Two of the gadgets add their own values.
  EXPECT_EQ(boosts[EStatBoostType::CriticalDamage], CustomFloat(400 + 200 + 200, -4));

  auto sets = Gadgets->GetGadgetSetData("judge");
  GadgetService::SortGadgetSetDataList(sets, true);
  ASSERT_EQ(sets.size(), 2u);
  EXPECT_EQ(sets[0].GadgetSet, Set("thunder"));
  EXPECT_TRUE(sets[0].FullSetEquipped);
  EXPECT_TRUE(sets[1].PartialSetEquipped && sets[1].FullSetEquipped);
  const auto reported = Gadgets->GetGadgetSetDescriptionItemContexts("judge");
  ASSERT_EQ(reported.size(), 2u);
  EXPECT_EQ(reported[0].GadgetSet, Set("storm"));
  EXPECT_EQ(reported[1].CurrentBaseCount, 4);

  Wear("chief", {"my_gadget_1"});
  const auto alone = Gadgets->GetGadgetSetData("chief");
  ASSERT_EQ(alone.size(), 1u);
  EXPECT_FALSE(alone[0].PartialSetEquipped);
}

TEST_F(WornGadgetsTest, TheSelectionOfAttackersShowsTheirGadgets) {
  Wear("judge", {"my_gadget_2", "my_gadget_3", "my_gadget_5", "my_gadget_6"});
  const auto teams = The<TeamSelectionFacade>();
  teams->OpenAttackScreen(std::make_shared<SetAttackerTeamSelectionContext>());
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  teams->OpenCharacterSelectionPopup(0);
  Wait(1);
  std::string wearing;
  for (const auto* card : Engine::Scenes::FindAll<CharacterStatsViewModel>()) {
    if (card->ShowGadgetSetIcon) wearing += card->GameItemName.Value() + " ";
  }
  EXPECT_EQ(wearing, "judge ");
}

TEST_F(WornGadgetsTest, ABonusIsGreenForCharactersWhoGetIt) {
  const auto& effect = Set("thunder")->GadgetEffect()[0];
  for (const auto& [hero, count, isLocked] : {std::tuple("chief", 2, false), {"chief", 1, true}, {"judge", 2, true}}) {
    const auto bonus = Gadgets->GetGadgetSetEffectDescriptionContext(effect, count, hero, false);
    ASSERT_TRUE(bonus);
    EXPECT_EQ(bonus->IsBonusLocked, isLocked) << hero;
    EXPECT_EQ(bonus->Description, std::string("<margin-left=45px><color=") + (isLocked ? "#585655" : "#0ba927") +
                                      ">+4.0% Critical damage</color>");
  }
  EXPECT_FALSE(Gadgets->GetGadgetSetEffectDescriptionContext(effect, 2, "chief", true));  // this effect gives no skill
  EXPECT_EQ(Gadgets->GetRestrictedSkillLocKey(*Set("thunder")), "set_thunder_only");
  EXPECT_EQ(Gadgets->GetRestrictedSkillLocKey(*Set("storm")), "");
  // The effects of the set and of its base; those for few gadgets come last.
  const auto bonuses = Gadgets->GetRawGadgetSetBonusDescriptions(*Set("thunder"), true);
  ASSERT_EQ(bonuses.size(), 5u);
  EXPECT_EQ(bonuses[1].Count, 4);
  EXPECT_TRUE(bonuses[3].IsRestrictedEffect);
}

// An equipped gadget shows only one bonus per effect, so the sample's effects must not have a second one.
TEST_F(WornGadgetsTest, AnEquippedGadgetListsAllBonusesOfItsSet) {
  for (const char* name : {"guard", "storm", "thunder"}) {
    const auto worn = Gadgets->GetSingleGadgetSetDescriptionsContexts(*Set(name), 4, 4, "chief", true, false);
    EXPECT_EQ(worn.size(), Gadgets->GetRawGadgetSetBonusDescriptions(*Set(name), false).size()) << name;
  }
}

TEST_F(WornGadgetsTest, LevelsThatAddAStatAreListed) {
  // This gadget starts with 2 stats and can have 4; it gets one every 3 levels.
  const auto gadget = Gadgets->GetPlayerGadget("my_gadget_2");
  std::string reported;
  for (const auto& line : Gadgets->GetSubStatsContexts(*gadget)) {
    reported += std::to_string(line.Level) + (line.IsLocked ? "? " : "! ");
  }
  EXPECT_EQ(reported, "3! 3! 3? 6? ");
  reported.clear();
  for (const auto& line :
       Gadgets->GetRandomSubStatDescriptions(*Gadgets->GetGadgetRarityById(GadgetsConstants::RARITY_RARE_ID))) {
    reported += std::to_string(line.Level) + (line.IsRewardPreview ? "? " : " ");
  }
  EXPECT_EQ(reported, "1? 1? 3 6 ");
  const auto levelUp = Gadgets->GetLevelUpSubStatsContexts(*gadget, {{EStatBoostType::Speed, CustomFloat(40, -4)}});
  EXPECT_EQ(levelUp[0].PreviousSubStat, CustomFloat(40, -4));
  EXPECT_EQ(Gadgets->GetGadgetNextStatDescription(EStatBoostType::Attack, 1000, 50, 130), "+10.5 to 11.3% Attack");
}

TEST_F(WornGadgetsTest, AnUnknownStatIsLeftOut) {
  const auto gadget = Gadgets->GetPlayerGadget("my_gadget_2");
  const auto reported = [&] {
    std::string lines;
    for (const auto& line : Gadgets->GetSubStatsContexts(*gadget)) lines += line.Description + "; ";
    return lines;
  };
  const std::string before = reported();
  gadget->SubStats[EStatBoostType(11)] = CustomFloat(40, -4);
  EXPECT_EQ(reported(), before);
  EXPECT_EQ(Gadgets->GetGadgetNextStatDescription(EStatBoostType(11), 1000, 50, 130), "");
}

TEST_F(WornGadgetsTest, ThereAreNeverMoreLinesThanStats) {
  const auto gadget = Gadgets->GetPlayerGadget("my_gadget_2");
  Client::TGadgetRarity rarity;
  rarity.Identifier = gadget->GadgetRarityId;
  rarity.MaxSubStats = 100'000;
  Service<GameItemService>()->AddClientSideGameItem(MakeItem<GIGadgetRarity>(rarity));
  EXPECT_EQ(Gadgets->GetSubStatsContexts(*gadget).size(), 9u);
  EXPECT_EQ(Gadgets->GetRandomSubStatDescriptions(*Gadgets->GetGadgetRarityById(rarity.Identifier)).size(), 9u);
}

TEST_F(WornGadgetsTest, EachOrderCanBeReversed) {
  GadgetService::Gadgets all;
  for (const char* id : {"my_gadget_2", "my_gadget_3", "my_gadget_7", "my_gadget_8"}) {
    all.push_back(Gadgets->GetPlayerGadget(id));
  }
  const std::pair<EGadgetSortType, std::string> orders[] = {
      {EGadgetSortType::Level, "8273"},  {EGadgetSortType::Rarity, "8273"}, {EGadgetSortType::New, "8723"},
      {EGadgetSortType::Attack, "7823"}, {EGadgetSortType::Health, "3827"}, {EGadgetSortType::LimitedEdition, "3782"}};
  for (const auto& [type, order] : orders) {
    for (bool ascend : {true, false}) {
      Gadgets->SortGadgets(all, type, ascend);
      std::string found;
      for (const auto& gadget : all) found += gadget->PlayerItemId.back();
      EXPECT_EQ(found, ascend ? order : std::string(order.rbegin(), order.rend())) << Engine::EnumName(type);
    }
  }
  EXPECT_THROW(Gadgets->SortGadgets(all, EGadgetSortType(12), true), Engine::ArgumentError);
}

TEST_F(WornGadgetsTest, ACharacterStaysBlockedWhileAReasonRemains) {
  Gadgets->BlockToons({"chief", "judge"}, TEBlockedReason::ARENA_DEFENDERS, "pool");
  Gadgets->BlockToons({"chief"}, TEBlockedReason::ARENA_DEFENDERS, "pool");
  Gadgets->BlockToons({"chief"}, TEBlockedReason::ARENA_EXHAUSTED_ATTACKERS, "pool");
  Gadgets->BlockToons({"chief"}, TEBlockedReason::BRAWL);
  EXPECT_EQ(Gadgets->TryGetCharacterBlockedStateList("chief")->size(), 3u);
  EXPECT_EQ(Gadgets->GetBlockedReasons("chief").size(), 2u);
  Gadgets->UnblockAllToons(TEBlockedReason::ARENA_DEFENDERS);  // except those for a pool
  EXPECT_TRUE(Gadgets->IsBlockedToon("judge"));
  Gadgets->UnblockAllToons(TEBlockedReason::ARENA_DEFENDERS, "pool");
  EXPECT_FALSE(Gadgets->IsBlockedToon("judge"));
  EXPECT_EQ(Gadgets->TryGetCharacterBlockedStateList("chief")->size(), 2u);
}

TEST_F(WornGadgetsTest, ARefusalForABlockedCharacterUpdatesTheBlocks) {
  Server.Player()->Of<Samples::PlayerGadgets>().Blocked["chief"].emplace_back().BlockedReason = TEBlockedReason::BRAWL;
  Gadgets->Equip(0, "my_gadget_1", "chief");
  Gadgets->RequestUpdateGadgets();
  ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->IsBlockedToon("chief"); }));
  EXPECT_TRUE(Gadgets->HasNoGadgetsEquipped("chief"));

  // Closing the message reloads everything, and returns to the character.
  Gadgets->UnblockAllToons(TEBlockedReason::BRAWL);
  const int32_t lists = Server.Count("/gadgets/listPlayerGadgets");
  ASSERT_TRUE(App->FramesUntil([] { return CanRead("OK"); }));
  Tap("OK");
  ASSERT_TRUE(App->FramesUntil([&] { return Gadgets->IsBlockedToon("chief"); }));
  EXPECT_EQ(Server.Count("/gadgets/listPlayerGadgets"), lists + 1);
  EXPECT_TRUE(App->FramesUntil([] { return Shows("COLLECTION_STATS"); }));
}

}  // namespace
}  // namespace Quib
