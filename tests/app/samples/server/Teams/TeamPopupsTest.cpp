// The popups during the selection of a team: synergies, why a character can't join, and who has to be healed.
#include "engine/ui/Pointer.h"
#include "protocol/player_models.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Features/Raids/MatchmakingServiceOnline.h"
#include "source/Features/Raids/PvpBattleModeFacade.h"
#include "source/Features/Teams/CharacterSelectionInfo.h"
#include "source/Features/Teams/Rules/RestrictionTextViewModel.h"
#include "source/Features/Teams/Slots/CharacterPersistentHpViewModel.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/WoundedTeam.h"

namespace Quib {
namespace {

using Morvent::UIManager;
using Samples::Fault;

struct TeamPopupsTest : WoundedTeam {
  void SetUp() override {
    for (const char* id : {"ember", "herald", "totem", "thorn"}) {
      const auto owned = Server.Player().Of<Samples::Inventory>();
      auto& character = owned->Items.PlayerCharacterListResponse->PlayerCharacterList.emplace_back();
      character.Id = std::string("my_") + id;
      character.ItemId = id;
      character.Quantity = character.Level = character.Quality = character.Evolution = 1;
    }
    PlayedModes::SetUp();
  }
  static Engine::Ref<TeamSelectionFacade> Teams() { return The<TeamSelectionFacade>(); }
  static void Choose(const std::vector<std::string>& ids) {
    Teams()->RemoveAllCharacters(true);
    for (int32_t place = 0; const std::string& id : ids) {
      Teams()->SelectCharacter(place++, The<CharacterFacade>()->GetCharacterByGameItemId(id));
    }
    Wait();
  }
  static void TapHelpOf(const char* place) {
    AwaitTapAllowed();
    Engine::EventSystem::Tap(*Engine::Scenes::FindObject(place)->Child("Synergy"));
    Wait(1);
  }
  void OpenStage() {
    const auto campaigns = The<CampaignBattleModeFacade>();
    campaigns->SelectStage(campaigns->GetStageById("stage_pier"));
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
    Wait();
  }
};

TEST_F(TeamPopupsTest, EachCharacterListsItsSynergies) {
  OpenStage();
  Choose({"totem", "ember", "herald", "thorn"});
  TapHelpOf("Slot2");
  Wait(1);
  EXPECT_TRUE(Shows("SYNERGY_POPUP") && CanRead("Stronger together") && CanRead("Herald") && CanRead("The north"))
      << Texts();
  PressBackKey();
  Wait();
  EXPECT_TRUE(CanSee("SET_ATTACKERS"));
  TapHelpOf("Slot1");
  Wait(1);
  EXPECT_TRUE(CanRead("×1") && !CanRead("The north")) << Texts();
  Tap("Close");
}

TEST_F(TeamPopupsTest, UnavailableCharactersShowTheReasonUntilTheNextTap) {
  OpenStage();
  Choose({"chief"});
  Tap("Add a hero");
  Wait(1);
  Tap("Chief");
  Wait(0.2f);
  EXPECT_TRUE(CanRead("Chief is already in.") && CanRead("Tap and hold to learn more")) << Texts();
  TapAt({5, 5});
  Wait(0.2f);
  EXPECT_FALSE(CanRead("Chief is already in."));
}

// Each reason has its own text, without unfilled placeholders.
TEST_F(TeamPopupsTest, EachReasonHasACompleteText) {
  OpenStage();
  Tap("Add a hero");
  Wait();
  const auto chief = The<CharacterFacade>()->GetCharacterByGameItemId("chief");
  std::set<std::string> reasons;
  for (const auto state : Engine::EnumValues<ECharacterSelectionState>()) {
    auto info = std::make_shared<CharacterSelectionInfo>();
    info->State = state;
    Morvent::MessageRouter::RaiseMessage(
        ShowCharacterSelectionTooltipMessage{.CharInfo = chief, .SelectionInfo = info, .Position = {1270, 300, 0}});
    Wait(0.1f);
    if (state == ECharacterSelectionState::Available) {
      EXPECT_FALSE(CanTap("Balloon"));
      continue;
    }
    const auto* label = Engine::Scenes::FindObject("Why")->Find<Engine::Label>().Get();
    EXPECT_EQ(label->PlainText().find('{'), std::string::npos) << label->PlainText();
    EXPECT_EQ(label->PlainText().find('_'), std::string::npos) << label->PlainText();
    reasons.insert(label->PlainText());
  }
  EXPECT_EQ(reasons.size(), 10u) << "only selected characters and defenders of crates share a text";
}

// The crate's only rule requires one character, and is met once that character is selected.
TEST_F(TeamPopupsTest, ARuleWithoutFreePlacesIsGreyedOut) {
  const auto raids = The<MatchMakingFacade>();
  MatchMakingFacade::Result found;
  raids->MatchmakingTargetUpdate.Add([&](const auto& result) { found = result; });
  raids->SearchMatch();
  ASSERT_TRUE(App->FramesUntil([&] { return found != nullptr; }));
  bool isMessageSent = false;
  Morvent::MessageRouter::AddListener<RestrictionTextShownMessage>([&](const auto&) { isMessageSent = true; });
  The<PvpBattleModeFacade>()->StartRaidMatchSetup(found->EntryList.at(1));
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  Choose({});
  EXPECT_TRUE(App->FramesUntil([&] { return isMessageSent; }));
  const auto rules = Engine::Scenes::FindAll<RestrictionTextViewModel>();
  ASSERT_EQ(rules.size(), 1u);
  EXPECT_EQ(rules[0]->CanvasGroupAlpha, 1);
  Tap("Slot1");
  Wait();
  Tap("Close");
  Wait();
  EXPECT_TRUE(CanRead("Chief must be in your team.")) << Texts();
  Choose({"chief"});
  EXPECT_LT(rules[0]->CanvasGroupAlpha, 1);
}

TEST_F(TeamPopupsTest, TheTowersTeamCanBeHealedEvenAfterARefusal) {
  ASSERT_NO_FATAL_FAILURE(ChooseAfterADefeatInTheTower());
  const auto towers = The<EnduranceTowerFacade>();
  Choose({"wall", "mend", "chief"});
  Tap("Heal");
  Wait(1);
  EXPECT_TRUE(Shows("CHARACTER_HEAL_POPUP") && CanRead("Chief") && CanRead("Wall")) << Texts();
  Server.InjectFault("/enduranceTower/revive", Fault::Refused);
  for (int32_t tap = 0; tap < 2; ++tap) {  // the first call is refused
    Tap("Heal");
    ASSERT_TRUE(App->FramesUntil([&] { return !towers->IsSomeCharacterBeingHealed(); }));
    WaitForResponses();
    Wait(0.5f);
    if (CanTap("OK")) Tap("OK");
    Wait(0.5f);
  }
  EXPECT_FALSE(CanTap("Heal"));
  Tap("Close");
  Wait();
  EXPECT_FALSE(CanRead("Someone in your team is hurt. Heal your heroes, or choose others."));
}

// The player has spent the iron on another device. The first call is refused, and from then on healing costs gems.
TEST_F(TeamPopupsTest, HealingCostsWhatItsButtonShows) {
  ASSERT_NO_FATAL_FAILURE(ChooseAfterADefeatInTheTower());
  Choose({"wall"});
  Tap("Heal");
  Wait(1);
  const auto isForGems = [] {
    return std::ranges::any_of(Engine::Scenes::FindAll<CharacterPersistentHpViewModel>(),
                               [](const auto* fighter) -> bool { return fighter->ShowGemIcon; });
  };
  ASSERT_TRUE(Shows("CHARACTER_HEAL_POPUP") && !isForGems());
  const int32_t iron = The<InventoryFacade>()->GetItemQuantity("iron");
  Server.RunAsPlayer([iron](Samples::ServerCall& call) { Samples::Take(call, "iron", iron); });
  Tap("Heal");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("OK"); }));
  EXPECT_TRUE(App->FramesUntil(isForGems));
}

TEST_F(TeamPopupsTest, TheBackKeyClosesTheSelectionOfDefenders) {
  auto context = std::make_shared<SetDefendersTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Bank;
  Teams()->OpenDefenseScreen(context);
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
  Wait();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
}

TEST_F(TeamPopupsTest, MissingDefendersAreReported) {
  UIManager::Instance().ChangeState("NO_DEFENDERS");
  Wait(1);
  EXPECT_TRUE(CanRead("No guards left")) << Texts();
  Tap("OK");
  Wait();
  EXPECT_FALSE(Shows("NO_DEFENDERS"));
}

}  // namespace
}  // namespace Quib
