// The cards of teams in other features: before a battle, and on the nodes of a war.
#include "engine/assets/Resources.h"
#include "protocol/saved_teams.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/AllianceWars/Models/AllianceWarsNodeTeam.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/TeamCard/TeamItemViewModel.h"
#include "source/Features/Teams/Pickers/CharacterSelectionPopupViewModel.h"
#include "source/Features/Teams/Slots/TeamItemTazoViewModel.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct TeamCardsTest : PlayedWar {
  Engine::Ref<Engine::SceneObject> Canvas;

  TeamItemViewModel& Show(const std::string& card, const Engine::Any& data) {
    if (Canvas) Engine::Destroy(Canvas);
    Canvas = Engine::SceneObject::Create("cards");
    Canvas->Add<Engine::Canvas>().SortingOrder = 1;
    Canvas->Add<CharacterSelectionPopupViewModel>();  // this view model lists the saved teams
    const auto made = Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "copy": "Assets/Features/Collection/)" + card + R"(.template" })");
    auto& shown = Engine::Copy(*made, *Canvas);
    auto& viewModel = *shown.Find<TeamItemViewModel>();
    viewModel.UpdateIfDirty(data);
    Wait(1);
    return viewModel;
  }
  static std::shared_ptr<Team> Saved(const Team::Ids& ids) {
    Client::TPlayerTeam team;
    team.Id = "team";
    team.Name = "Friends";
    team.CharacterIds = ids;
    team.Badge = "badges/owl";
    return std::make_shared<Team>(team);
  }
};

TEST_F(TeamCardsTest, ASavedTeamIsUsedWithoutItsUnavailableMembers) {
  The<TeamSelectionFacade>()->SetupContext(std::make_shared<SetAttackerTeamSelectionContext>());
  The<TeamSelectionFacade>()->LoadTeam(*Saved({"chief", "judge"}));
  const auto show = [this](const Team::Ids& ids) -> TeamItemViewModel& {
    return Show("team_choice",
                TeamManageContext{.PlayerTeam = Saved(ids), .ManageContext = EManageContext::Restricted});
  };
  const auto& chosen = show({"chief", "judge", "", ""});
  EXPECT_TRUE(chosen.HasRestriction && !chosen.IsSelectButtonEnabled);
  EXPECT_TRUE(CanRead("You've already chosen this team."));
  const auto& noOne = show({"ember", "frost"});  // characters that the player doesn't have
  EXPECT_TRUE(noOne.HasRestriction && !noOne.IsSelectButtonEnabled);
  EXPECT_TRUE(CanRead("Some of them can't fight here."));
  const auto& all = show({"mend", "wall"});
  EXPECT_TRUE(!all.HasRestriction && all.IsSelectButtonEnabled);
  EXPECT_FALSE(CanRead("Some of them can't fight here."));
  const auto& some = show({"ember", "sage"});
  EXPECT_TRUE(some.HasRestriction && some.IsSelectButtonEnabled);
  Tap("Choose");
  EXPECT_EQ(The<TeamSelectionFacade>()->GetPlayerTeam()->GetCharacterIds(false, true), Team::Ids{"sage"});
}

// The war is reloaded while the player selects: the team must be placed on the new node object.
TEST_F(TeamCardsTest, ATeamCanBePlacedOnANodeAndChanged) {
  ASSERT_TRUE(Join());
  Samples::EnlistOthers(*Server.World());
  Wars()->Enlist({}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }));
  const auto keep = [] { return Wars()->GetMapData("")->GetNode("keep"); };
  const auto choose = [&](const Team::Ids& ids) {
    Wait();
    EXPECT_TRUE(Shows("SET_DEFENDERS"));
    const auto before = keep();
    Wars()->Evaluate({}, {}, true);
    EXPECT_TRUE(WaitInRealTime([&] { return keep() != before; }));
    auto& context = *The<TeamSelectionFacade>()->CurrentContext();
    EXPECT_TRUE(context.OnTeamSelectionCompleted(Saved(ids), context));
    EXPECT_TRUE(The<TeamSelectionFacade>()->FinishSetDefendersSelection(true));
    Wait();
    EXPECT_TRUE(Shows("ALLIANCE_WARS_PREPARATION"));
  };
  auto place = std::make_shared<AllianceWarsNodeTeam>();
  place->NodeId = "keep";
  place->AllianceId = keep()->AllianceId;
  Show("defenders_card", std::shared_ptr<Team>(place)).OnTeamClicked();
  choose({"chief"});
  ASSERT_EQ(keep()->DefenderTeams.size(), 1u);
  EXPECT_EQ(keep()->DefenderTeams[0]->GetCharacterIds(false, true), Team::Ids{"chief"});

  std::string reported;
  TeamManageContext row{.PlayerTeam = keep()->DefenderTeams[0],
                        .ManageContext = EManageContext::AllianceWarsManagement};
  row.OnEditTeamCallback = [&reported] { reported += "edited "; };
  row.OnDeleteTeamCallback = [&reported](int32_t priority) { reported += "deleted " + std::to_string(priority); };
  auto& card = Show("defenders_row", row);
  card.OnTeamClicked();
  Wait();
  auto& context = *The<TeamSelectionFacade>()->CurrentContext();
  EXPECT_EQ(context.TeamToLoad, row.PlayerTeam);
  EXPECT_TRUE(context.OnTeamSelectionCompleted(Saved({"mend", "wall"}), context));
  EXPECT_EQ(keep()->DefenderTeams[0]->GetCharacterIds(false, true), (Team::Ids{"mend", "wall"}));
  card.OnDeleteTeamButtonClicked();
  Wait();
  Tap("Delete");
  EXPECT_EQ(reported, "edited deleted 1");
}

TEST_F(TeamCardsTest, OnlyKnownDefendersOfAnEnemyAreShown) {
  ASSERT_TRUE(GoToWar());
  const auto team = Enemy("gate")->DefenderTeams.at(0);
  const auto& card = Show("defenders_card", std::shared_ptr<Team>(team));
  EXPECT_FALSE(card.EnableHitBox);
  EXPECT_EQ(card.TeamMaxPowerValue.Value(), StringUtils::ToUnitPresentationCommaOnly(team->GetTotalPower()));
  EXPECT_EQ(card.GrayChannel, 0);

  struct Case {
    EAllianceWarsNodeTeamViewState View;
    bool IsUnlocked, IsComingSoon;
  };
  using enum EAllianceWarsNodeTeamViewState;
  team->GetCharacters().at(0)->LostHp = 100;
  for (const Case& expected :
       {Case{Visible, true, false}, {Defeated, false, false}, {Preview, false, false}, {Hidden, false, true}}) {
    SCOPED_TRACE(Engine::EnumName(expected.View));
    team->ViewState = expected.View;
    Show("defenders_card", std::shared_ptr<Team>(team));
    const auto portraits = Engine::Scenes::FindAll<TeamItemTazoViewModel>();
    ASSERT_EQ(portraits.size(), team->GetCharacters().size());
    const TeamItemTazoViewModel& hurt = *portraits[0];
    EXPECT_EQ(hurt.Unlocked, expected.IsUnlocked);
    EXPECT_EQ(hurt.IsComingSoon, expected.IsComingSoon);
    EXPECT_TRUE(hurt.HealthBarActive && hurt.HealthBar < 1);
    EXPECT_EQ(hurt.HealthBar > 0, expected.IsUnlocked);
  }
  auto& hidden = Show("defenders_card", std::shared_ptr<Team>(team));
  EXPECT_TRUE(CanRead("???") && hidden.GrayChannel > 0);
  hidden.OnTeamClicked();
  EXPECT_FALSE(Shows("SET_DEFENDERS"));
}

}  // namespace
}  // namespace Quib
