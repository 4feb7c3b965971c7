// Selecting a team: who can join, in which place, and what is stored.
#include <random>

#include "app/samples/server/Catalogue.h"
#include "source/Features/Arena/ArenaTeamSelection.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PredefinedStats.h"
#include "source/Features/Characters/Models/PredefinedStatsCharacterAttributeData.h"
#include "source/Features/Teams/SynergyManager.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamSelectionSorting.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Account/LastUsedTeams.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "tests/support/StartedGame.h"

namespace Quib {
namespace {

using State = ECharacterSelectionState;
using Ids = std::vector<std::string>;

GISlotRule Rule(const std::string& id, int32_t slots, Ids required, bool isMandatory = false, int32_t minLevel = 0) {
  GISlotRule rule;
  rule.Identifier = id;
  rule.AffectedSlots = slots;
  rule.RequiredCharacters = std::move(required);
  rule.Mandatory = isMandatory;
  rule.MinLevel = minLevel;
  return rule;
}

// The player owns chief (level 3), judge (2), mend, sage and wall; ember and frost can still be unlocked.
struct TeamSelectionTest : StartedGame {
  Engine::Ref<TeamSelectionFacade> Teams;
  void SetUp() override {
    Start();
    ASSERT_TRUE(GoHome());
    Teams = Locator().Resolve<TeamSelectionFacade>();
  }
  static std::shared_ptr<CharacterDataInfo> CharacterOf(const std::string& id) {
    return Locator().Resolve<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
  template <class T = SetAttackerTeamSelectionContext>
  static std::shared_ptr<T> For(const std::string& key, const std::vector<GISlotRule>& rules = {}) {
    auto context = std::make_shared<T>();
    context->TeamKey = key;
    if (!rules.empty()) {
      context->Restrictions = std::make_shared<StageRestrictions>();
      context->Restrictions->SlotRules = rules;
    }
    return context;
  }
  std::string Chosen() const {
    std::string ids;
    for (const std::string& id : Teams->GetPlayerTeam()->GetCharacterIds(true, true))
      ids += (id.empty() ? "-" : id) + " ";
    return ids;
  }
  State Of(const std::string& id) const {
    const auto info = Teams->GetCharacterSelectionInfo(CharacterOf(id));
    return info ? info->State : State(-1);
  }
  static void Remember(const std::string& key, const Ids& ids) {
    Locator().Resolve<LastUsedTeams>()->Save(key, ids, 0);
  }
};

TEST_F(TeamSelectionTest, TheLastTeamKeepsItsPlaces) {
  Teams->SetupContext(For("act"));
  EXPECT_EQ(Chosen(), "- - - - ");
  EXPECT_EQ(Teams->GetAnalyticsSelection(), "new_selection");
  EXPECT_TRUE(Teams->SelectCharacter(0, CharacterOf("wall")));
  EXPECT_TRUE(Teams->SelectCharacter(2, CharacterOf("mend")));
  EXPECT_FALSE(Teams->SelectCharacter(3, CharacterOf("mend")));
  EXPECT_FALSE(Teams->SelectCharacter(3, CharacterOf("ember")));
  EXPECT_FALSE(Teams->SelectCharacter(3, nullptr));
  Teams->FinishSetAttackersSelection();

  Teams->SetupContext(For("other act"));
  EXPECT_EQ(Chosen(), "- - - - ");
  Teams->SetupContext(For("act"));
  EXPECT_EQ(Chosen(), "wall - mend - ");
  EXPECT_EQ(Teams->GetAnalyticsSelection(), "default_prior_selection");

  auto given = For("act");
  given->TeamToLoad = std::make_shared<Team>();
  given->TeamToLoad->Copy(*Teams->GetPlayerTeam());
  Teams->SetupContext(given);
  EXPECT_EQ(Chosen(), "wall mend - - ");

  auto lent = For("act");
  for (const char* id : {"ember", "sage"}) {  // the player owns one of them
    lent->PredefinedAttackers.push_back(
        std::make_shared<PredefinedAttackerCharacterAttributeData>(CharacterOf(id)->GameItem, GIPredefinedAttacker()));
  }
  Remember("act", {"sage", "wall", "judge", "mend"});
  Teams->SetupContext(lent);
  EXPECT_EQ(Chosen(), "ember sage wall judge ");
  Teams->RemoveAllCharacters(true);
  EXPECT_EQ(Chosen(), "ember sage - - ");
}

TEST_F(TeamSelectionTest, AnotherPlayerOnTheDeviceHasTheirOwnTeams) {
  Remember("act", {"wall"});
  const auto ann = Server.World()->Register("ann");
  AccountSystem::Instance().SaveLogin(LoginData{ann.Id, ann.Login, ann.Password}, "", PlayerInfo{.Name = ann.Name},
                                      true);
  App->Frames(2);
  ASSERT_TRUE(GoHome());
  ASSERT_EQ(AccountSystem::Instance().Owner(), "ann");
  Teams = Locator().Resolve<TeamSelectionFacade>();
  Teams->SetupContext(For("act"));
  EXPECT_EQ(Chosen(), "- - - - ");
}

TEST_F(TeamSelectionTest, OnePlaceCanBeChangedOrRestored) {
  Remember("act", {"wall", "mend", "chief", "judge"});
  Teams->SetupContext(For("act", {Rule("any", 4, {})}));
  Teams->OpenCharacterSelectionPopup(1);
  EXPECT_TRUE(Teams->IsLastSelectedCharacter(*CharacterOf("mend")));
  EXPECT_EQ(Of("sage"), State::Available);
  Teams->RecoverLastSelectedCharacter();
  EXPECT_EQ(Chosen(), "wall mend chief judge ");
  Teams->OpenCharacterSelectionPopup(1);
  Teams->SelectCharacter(CharacterOf("mend"));
  EXPECT_EQ(Chosen(), "wall mend chief judge ");
  Teams->OpenCharacterSelectionPopup(1);
  Teams->SelectCharacter(CharacterOf("sage"));
  EXPECT_EQ(Chosen(), "wall sage chief judge ");
  EXPECT_EQ(Teams->GetAnalyticsSelection(), "amended_prior_selection");
}

TEST_F(TeamSelectionTest, TheTeamIsRestoredAfterACharactersScreen) {
  auto context = For("act");
  Teams->OpenAttackScreen(context);
  App->Frames(5);
  Teams->SelectCharacter(1, CharacterOf("wall"));
  Morvent::UIManager::Instance().ChangeState("COLLECTION_STATS");
  App->Frames(5);
  Teams->SetupContext(For("something else"));
  Locator().Resolve<BackButtonFacade>()->GoBack();
  App->Frames(5);
  EXPECT_EQ(Teams->CurrentContext(), context);
  EXPECT_EQ(Chosen(), "- wall - - ");
}

TEST_F(TeamSelectionTest, AStageLimitsThePlayersCharacters) {
  auto context = For("act");
  context->PredefinedStats = std::make_shared<PredefinedStats>(1, 0, 0, 0, std::map<int32_t, int32_t>());
  Teams->SetupContext(context);
  Teams->SelectCharacter(0, CharacterOf("chief"));
  EXPECT_EQ(Teams->GetPlayerTeam()->GetCharacterAtSlot(0)->Level(), 1);
  for (const auto& strength : Teams->CurrentStrategy().GetSelectableCharacterAttributes()) {
    EXPECT_EQ(strength->Level(), 1) << strength->GameItem->Id();
  }
  Teams->SetupContext(For("other"));
  Teams->SelectCharacter(0, CharacterOf("chief"));
  EXPECT_EQ(Teams->GetPlayerTeam()->GetCharacterAtSlot(0)->Level(), 3);
}

TEST_F(TeamSelectionTest, SavingATeamDoesNotChangeTheBattle) {
  auto context = For("act");
  context->PlayerPowerBonusPercent = Battle::CustomFloat(1);
  context->PredefinedAttackers = {std::make_shared<PredefinedAttackerCharacterAttributeData>(
      CharacterOf("judge")->GameItem, GIPredefinedAttacker())};
  Teams->SetupContext(context);
  Teams->SelectCharacter(1, CharacterOf("chief"));
  const auto before = Teams->GetPlayerTeam()->GetCharactersAttributeData();
  Locator().Resolve<TeamTabsFacade>()->CreateAndSaveTeam();
  WaitForResponses();
  EXPECT_FALSE(Teams->GetPlayerTeam()->Id.empty());
  EXPECT_EQ(Teams->GetPlayerTeam()->GetCharactersAttributeData(), before);
}

// ---- Rules

TEST_F(TeamSelectionTest, RulesListMissingAndUnsuitableCharacters) {
  Teams->SetupContext(
      For("act", {Rule("mends", 1, {"mend"}, true), Rule("strong", 2, {}, false, 2), Rule("ember", 1, {"ember"})}));
  EXPECT_TRUE(Teams->IsBlockedByMandatoryRules());
  EXPECT_EQ(Of("chief"), State::Available);
  EXPECT_EQ(Of("mend"), State::Available);
  EXPECT_EQ(Of("wall"), State::BlockedByRules);
  EXPECT_EQ(Teams->GetCharacterSelectionInfo(CharacterOf("wall"))->TriggeredRule->Identifier, "strong");
  EXPECT_NE(Of("ember"), State::Available);
  EXPECT_TRUE(Teams->SelectCharacter(0, CharacterOf("chief")));
  EXPECT_TRUE(Teams->IsBlockedByMandatoryRules());
  EXPECT_TRUE(Teams->HasAvailableRelatedRule({"mends"}));
  EXPECT_TRUE(Teams->SelectCharacter(1, CharacterOf("mend")));
  EXPECT_FALSE(Teams->IsBlockedByMandatoryRules());
  EXPECT_FALSE(Teams->HasAvailableRelatedRule({"mends"}));
  EXPECT_TRUE(Teams->HasAvailableRelatedRule({"mends", "strong"}));
}

TEST_F(TeamSelectionTest, FourPlacesHaveRulesWhateverTheServerSays) {
  for (const int32_t maxDefenders : {0, 5}) {
    {
      const auto catalogue = Server.World().Of<Samples::Catalogue>();
      auto& configs = catalogue->Models.CompetitivePlayConfigListResponse->CompetitivePlayConfigList;
      configs.at(0).MaxNumberOfDefenders = maxDefenders;
      catalogue->Publish();
    }
    Start();
    ASSERT_TRUE(GoHome());
    Teams = Locator().Resolve<TeamSelectionFacade>();
    Teams->SetupContext(For("boss", {Rule("strong", 4, {}, false, 2)}));
    EXPECT_EQ(Of("chief"), State::Available) << maxDefenders;
    EXPECT_EQ(Of("wall"), State::BlockedByRules) << maxDefenders;
  }
}

// Places characters in all possible ways: first in the places with rules, then in the others.
struct PlainSeating {
  const std::vector<GISlotRule>& Rules;
  std::vector<int32_t> Free;
  std::vector<std::shared_ptr<CharacterDataInfo>> Left;
  int32_t Places = 0, FreePlaces = 0;
  bool IsValid = false, CanStart = false;
  int32_t AnyPlaces = 0;
  std::set<std::string> Available;
  Ids First;  // those available in the first way, or in the first with which the battle can start

  void Seat() {
    if (Left.empty() || FreePlaces >= Places) {
      const bool isFirst = !std::exchange(IsValid, true);
      bool lacks = false;
      Ids open;
      for (size_t i = 0; i < Free.size(); ++i) {
        if (Free[i] < 1) continue;
        Available.insert(Rules[i].Identifier);
        open.push_back(Rules[i].Identifier);
        lacks |= Rules[i].Mandatory;
      }
      if (isFirst || (!lacks && !CanStart)) First = open;
      CanStart |= !lacks;
      AnyPlaces = std::max(AnyPlaces, FreePlaces);
      return;
    }
    for (size_t i = 0; i < Free.size(); ++i) SeatAt(Free[i], &Rules[i]);
    SeatAt(FreePlaces, nullptr);
  }
  void SeatAt(int32_t& free, const GISlotRule* rule) {
    if (free < 1) return;
    for (size_t index = 0; index < Left.size(); ++index) {
      const auto character = Left[index];
      if (rule && !CharacterRestrictionsRules::CheckCharacterIsInsideRule(*character, *rule)) continue;
      Left.erase(Left.begin() + ptrdiff_t(index));
      --Places, --free;
      Seat();
      ++Places, ++free;
      Left.insert(Left.begin() + ptrdiff_t(index), character);
    }
  }
};

TEST_F(TeamSelectionTest, RulesHoldInAnyOrderOfSelection) {
  std::mt19937 random(5);
  const Ids all{"chief", "judge", "mend", "sage", "wall"};
  for (int32_t round = 0; round < 500; ++round) {
    std::vector<GISlotRule> rules;
    int32_t reserved = 0;
    for (size_t i = 0; i < random() % 4; ++i) {
      Ids required;
      for (const std::string& id : all) {
        if (random() % 3 == 0) required.push_back(id);
      }
      rules.push_back(Rule(std::to_string(i), int32_t(random() % 3), required, random() % 2, int32_t(random() % 4)));
      reserved += rules.back().AffectedSlots;
    }
    if (reserved > 4) continue;
    std::vector<std::shared_ptr<CharacterDataInfo>> roster;
    for (const std::string& id : all) {
      if (random() % 2 && roster.size() < 4) roster.push_back(CharacterOf(id));
    }
    PlainSeating plain{.Rules = rules, .Left = roster, .Places = 4, .FreePlaces = 4 - reserved};
    for (const GISlotRule& rule : rules) plain.Free.push_back(rule.AffectedSlots);
    plain.Seat();

    const auto state = CharacterRestrictionRosterValidator::ValidateRoster(rules, roster, 4);
    std::set<std::string> available;
    for (const auto& rule : state.AvailableSlotRules) available.insert(rule->Identifier);
    ASSERT_EQ(state.IsValid, plain.IsValid && !roster.empty()) << round;
    ASSERT_EQ(state.CanStartBattle, plain.CanStart) << round;
    ASSERT_EQ(available, plain.Available) << round;
    Ids first;
    for (const auto& rule : state.FirstTeamAvailableRules) first.push_back(rule->Identifier);
    ASSERT_EQ(first, plain.First) << round;
    ASSERT_EQ(state.AnyCharacterSlots, plain.AnyPlaces) << round;
    ASSERT_EQ(state.RemainingSlots, 4 - (state.IsValid ? int32_t(roster.size()) : 0)) << round;
  }
}

TEST_F(TeamSelectionTest, AfterRandomChangesTheTeamMeetsTheRules) {
  std::mt19937 random(3);
  const Ids all{"chief", "judge", "mend", "sage", "wall", "ember"};
  auto any = [&](size_t count) { return int32_t(random() % count); };
  for (int32_t round = 0; round < 100; ++round) {
    auto context = For("act", {Rule("mends", any(2), {"mend", "wall"}, true), Rule("strong", any(3), {}, false, any(4)),
                               Rule("judge", any(2), {"judge", "ember"})});
    if (any(3) == 0) context->Restrictions = nullptr;
    Remember("act", {all[size_t(any(6))], "", all[size_t(any(6))], all[size_t(any(6))]});
    Teams->SetupContext(context);
    std::string done;
    for (int32_t step = 0; step < 20; ++step) {
      const int32_t action = any(8), slot = any(4);
      done += std::to_string(action) + "@" + std::to_string(slot) + " ";
      if (action == 0) Teams->RemoveAllCharacters(true);
      if (action == 1) Teams->RecoverLastSelectedCharacter();
      if (action > 1) {
        Teams->OpenCharacterSelectionPopup(slot);
        Teams->SelectCharacter(CharacterOf(all[size_t(any(6))]));
        Teams->RecoverLastSelectedCharacter();  // as the popup does when it closes
      }
      std::set<std::string> ids;
      for (const std::string& id : Teams->GetPlayerTeam()->GetCharacterIds(false, true)) {
        ASSERT_TRUE(ids.insert(id).second) << done;
        ASSERT_TRUE(CharacterOf(id)->Unlocked()) << done;
        ASSERT_EQ(Of(id), State::Selected) << done;
      }
      const auto& rules = Teams->CurrentStrategy().RosterState();
      if (rules && !ids.empty()) ASSERT_TRUE(rules->IsValid) << round << ": " << done << Chosen();
    }
  }
}

// ---- Rules of the modes

TEST_F(TeamSelectionTest, ACharacterDefendsOnlyOneCrate) {
  const auto crate = Locator().Resolve<InventoryFacade>()->GetItemsByType<PlayerItemCrate>(EPlayerItemType::Crate)[0];
  crate->State = ECrateState::Assigned;
  crate->OwnerId = AccountSystem::Instance().Owner();
  crate->OwnerInfo.Defenders = {"wall", "mend"};
  Teams->SetupContext(For<SetDefendersTeamSelectionContext>("bank"));
  EXPECT_EQ(Of("wall"), State::CrateDefender);
  EXPECT_EQ(Of("chief"), State::Available);
  EXPECT_EQ(Teams->GetDefendersCount(), 2);
  crate->OwnerId = "somebody";  // another player has stolen the crate
  crate->ContestantInfo.Defenders = {"chief"};
  crate->ContestState = ECrateContestState::RevengeAvailable;
  EXPECT_EQ(Of("wall"), State::Available);
  EXPECT_EQ(Of("chief"), State::CrateDefender);
  Teams->SetupContext(For<SetDefendersArenaTeamSelectionContext>("arena"));
  EXPECT_EQ(Of("chief"), State::Available);
}

TEST_F(TeamSelectionTest, DefendersOfATournamentCannotAttackInIt) {
  auto context = For<SetAttackerArenaTeamSelectionContext>("arena");
  context->TournamentInfo = std::make_shared<ArenaTournamentInfo>(ArenaTournamentConfig(), ArenaTournamentProgress());
  context->TournamentInfo->ExhaustAttackers = true;
  Teams->SetupContext(context);
  EXPECT_EQ(Teams->GetCharacterSelectionInfo(CharacterOf("wall")), nullptr);
  auto player = std::make_shared<TournamentCompetitorInfo>();
  player->Id = AccountSystem::Instance().Owner();
  player->Defenders.emplace_back().Id = "wall";
  context->TournamentInfo->Leaderboard =
      std::make_shared<ArenaTournamentLeaderboard>("t", 1, ArenaTournamentLeaderboard::CompetitorList{player});
  context->TournamentInfo->BattleInfo = std::make_shared<ArenaTournamentBattleInfo>();
  context->TournamentInfo->BattleInfo->UsedAttackers = {"mend"};
  EXPECT_EQ(Of("wall"), State::IsArenaDefender);
  EXPECT_EQ(Of("mend"), State::ArenaAttackerExhausted);
  EXPECT_EQ(Of("chief"), State::Available);
}

TEST_F(TeamSelectionTest, AvailableCharactersAreListedFirst) {
  auto sorted = [this](ESortingOptions option) {
    Teams->SetCurrentSortOption(option);
    TeamSelectionStrategy::Strengths strengths = Teams->CurrentStrategy().GetSelectableCharacterAttributes();
    std::ranges::sort(strengths, {}, [](const auto& strength) { return strength->GameItem->Id(); });
    Teams->Sort(strengths);
    std::string ids;
    for (const auto& strength : strengths) ids += strength->GameItem->Id() + " ";
    return ids;
  };
  auto context = For("zaph", {Rule("strong", 4, {}, false, 2)});
  context->ListsForbidden = true;
  context->TrendingToons = {"mend", "ember", "judge"};
  context->RecommendedCharacters = {{"judge", true}, {"wall", false}};
  Teams->SetupContext(context);
  EXPECT_EQ(sorted(ESortingOptions::LevelUp), "chief judge wall sage mend ");
  EXPECT_EQ(sorted(ESortingOptions::Featured).substr(0, 17), "judge chief wall ");
  EXPECT_EQ(sorted(ESortingOptions::Trending).substr(0, 17), "mend judge chief ");
  Teams->SelectCharacter(0, CharacterOf("chief"));
  EXPECT_EQ(sorted(ESortingOptions::LevelUp), "judge wall sage mend ");

  struct JudgeIsHurt : SetAttackerTeamSelectionContext {
    bool CanFight(const std::string& id) const override { return id != "judge"; }
  };
  Teams->SetupContext(For<JudgeIsHurt>("hurt"));
  Teams->RemoveAllCharacters(true);
  EXPECT_EQ(sorted(ESortingOptions::LevelUp), "chief wall sage mend judge ");
}

TEST_F(TeamSelectionTest, TheWindowsHeightFitsItsContent) {
  const auto height = [] {
    Wait();
    return Engine::Scenes::FindObject("PickCharacter")->Child("Window")->Find<Engine::UiRect>()->Size().Y;
  };
  Teams->OpenAttackScreen(For("act"));
  Wait();
  Tap("Add a hero");
  const float low = height();
  Tap("Teams");
  const float whole = height();
  EXPECT_GT(whole, low + 100);
  Tap("Heroes");
  EXPECT_EQ(height(), low);
  Tap("Filter");
  EXPECT_EQ(height(), whole);
}

// ---- Synergies

TEST_F(TeamSelectionTest, SynergiesDoNotDependOnTheOrderOfSelection) {
  SynergyManager& synergies = *Teams->GetSynergyManager();
  ASSERT_TRUE(App->FramesUntil([&] { return synergies.IsDataProviderInitialized(); }));
  const std::map<std::string, int32_t> received{{"chief", 1},  // from the arena
                                                {"ember", 1},  // from all characters of the north, but only once
                                                {"fang", 0},
                                                {"totem", 1}};  // from each character of the totem's kind
  std::vector<SynergyManager::Member> team;
  for (const auto& [id, number] : received) team.push_back({id, 3});
  auto byId = &SynergyManager::Member::CharacterId;
  synergies.Reset(Battle::EVadovGameMode::Arena, {"judge"});
  do {
    synergies.StageTeam(team);
    for (const auto& [id, number] : received) ASSERT_EQ(synergies.GetReceivedSynergyNumber(id), number) << id;
  } while (std::ranges::next_permutation(team, {}, byId).found);

  EXPECT_EQ(synergies.GetReceivedAndGivenSynergyNumber("ogre", 1), 1);  // the ogre is of the totem's kind, too
  EXPECT_EQ(synergies.GetReceivedAndGivenSynergyNumber("wall", 1), 0);  // ember already has this synergy
  EXPECT_EQ(
      synergies.GetSkillOwnerIdBySynergyHashId(synergies.GetReceivedSynergies("ember")[0]->SynergyData->SynergyHashId),
      "ember");
  const std::string log = Battle::BattleTeam::SynergiesUILogInfoEvent.Describe("ember", "");
  EXPECT_NE(log.find("'When hit beside an ally from the north, he may gain 20% turn meter.'"), std::string::npos)
      << log;
  const auto tags = Teams->GetTagsByTarget("chief", SynergyTrigger::Team);
  ASSERT_EQ(tags.size(), 2u);  // chief and ember
  EXPECT_TRUE(tags.at(CharacterOf("ember")->GameItem->HashId()).contains("region_north"));
  synergies.StageTeam({{"ember", 3}});
  EXPECT_EQ(synergies.GetReceivedSynergyNumber("ember"), 0);
  EXPECT_EQ(synergies.GetReceivedAndGivenSynergyNumber("chief", 3), 2);  // one is given, one comes from the arena
  synergies.Reset(Battle::EVadovGameMode::Campaign);
  synergies.StageTeam(team);
  EXPECT_EQ(synergies.GetReceivedSynergyNumber("chief"), 0);
  synergies.Reset(Battle::EVadovGameMode::Campaign, {}, {"herald_1_old_friends"});  // this skill belongs to the stage
  synergies.StageTeam({{"judge", 1}, {"mend", 1}});
  EXPECT_EQ(synergies.GetReceivedSynergyNumber("mend"), 1);
}

}  // namespace
}  // namespace Quib
