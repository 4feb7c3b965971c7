// Putting a team together by hand: its places, the cards to fill them, and how the screens for attackers, defenders and
// saved teams use it.
#include <random>

#include "app/samples/server/Teams.h"
#include "engine/assets/Resources.h"
#include "engine/ui/Layout.h"
#include "protocol/team_config.h"
#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Campaign/CampaignInfo.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Teams/FighterHealth.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/Selection/CreateTeamSelectionViewModel.h"
#include "source/Features/Teams/Selection/TeamSelectionActivatorViewModel.h"
#include "source/Features/Teams/Slots/CharacterPersistentHpViewModel.h"
#include "source/Features/Teams/Slots/SelectableCharacterButtonViewModel.h"
#include "source/Features/Teams/Slots/SelectedCharacterButtonViewModel.h"
#include "source/Features/Teams/StageRestrictions.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamMessages.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/RandomLives.h"
#include "tests/support/SilentEventApi.h"
#include "tests/support/WoundedTeam.h"

namespace Quib {
namespace {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Samples::Fault;
using Cards = std::map<std::string, Engine::Ref<SelectableCharacterButtonViewModel>>;

struct TeamChoiceTest : WoundedTeam {
  static std::shared_ptr<CharacterDataInfo> CharacterOf(const std::string& id) {
    return The<CharacterFacade>()->GetCharacterByGameItemId(id);
  }
  static Engine::Ref<TeamSelectionFacade> Teams() { return The<TeamSelectionFacade>(); }
  static std::string Chosen() {
    std::string ids;
    for (const std::string& id : Teams()->GetPlayerTeam()->GetCharacterIds(true, true))
      ids += (id.empty() ? "-" : id) + " ";
    return ids;
  }
  void OpenStage() {
    const auto campaigns = The<CampaignBattleModeFacade>();
    campaigns->SelectStage(campaigns->GetStageById("stage_pier"));
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
    Wait();
  }
  // Creates the cards of these characters, above all other screens.
  Cards Deal(const std::vector<std::string>& ids) {
    if (_table) Engine::Destroy(_table);
    _table = Engine::SceneObject::Create("table");
    _table->Add<Engine::Canvas>().SortingOrder = 9;
    const auto made = Engine::Resources::Read<Engine::SceneObject>(
        R"({ "type": "Template", "copy": "Assets/Features/Teams/character_button.template" })");
    Cards cards;
    for (const std::string& id : ids) {
      auto& card = Engine::Copy(*made, *_table);
      card.Find<Engine::UiRect>()->AnchoredPosition = {200 * (float(cards.size()) - 2), 0};
      for (ViewModel* part : card.FindAll<ViewModel>()) part->UpdateIfDirty(CharacterOf(id)->GetAttributes());
      cards[id] = card.Find<SelectableCharacterButtonViewModel>();
    }
    Wait(0.1f);
    return cards;
  }
  void Choose(const std::string& place, const std::string& id) {
    Tap(place);
    EXPECT_TRUE(Shows("CHARACTER_SELECT_POPUP"));
    Wait(0.2f);
    Tap(NameOf(id));
    Wait(0.2f);
  }
  // Returns the characters in the places, once all figures are loaded.
  std::string Standing() {
    std::map<int32_t, SelectedCharacterButtonViewModel*> places;
    for (auto* place : Engine::Scenes::FindAll<SelectedCharacterButtonViewModel>()) {
      if (place->Owner().Parent()->IsActive()) places[int32_t(place->Owner().Position().X)] = place;
    }
    EXPECT_EQ(places.size(), 4u);
    EXPECT_TRUE(App->FramesUntil([&] {
      return std::ranges::none_of(places, [](const auto& place) { return place.second->IsLoading.Value(); });
    }));
    std::string shown;
    for (const auto& [x, place] : places) {
      const auto figures = place->Owner().Child("Stage/Figure")->Children();
      const bool isEmpty = place->ShowPlusSign && !place->Enabled && !place->ShowPower && figures.empty();
      const bool isOne = !place->ShowPlusSign && place->Enabled && place->ShowPower && figures.size() == 1;
      shown += isEmpty ? "- " : isOne ? figures[0]->Name + " " : "? ";
      if (isOne) EXPECT_EQ(place->CharacterName.Value(), NameOf(figures[0]->Name));
    }
    return shown;
  }
  static std::string NameOf(const std::string& id) {
    return GetLocalizedCharacterName(CharacterOf(id)->GameItem->Name());
  }

 private:
  Engine::Ref<Engine::SceneObject> _table;
};

TEST_F(TeamChoiceTest, AnIncompleteTeamNeedsConfirmationAndFightsOnce) {
  OpenStage();
  Tap("FIGHT");
  EXPECT_FALSE(Shows("CONFIRMATION_POPUP") || Shows("LOADING_01")) << "the team is empty";
  Choose("Add a hero", "wall");
  Choose("Add a hero", "mend");
  EXPECT_EQ(Chosen(), "wall mend - - ");
  Tap("FIGHT");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Choose others"); }));
  Tap("Choose others");
  Wait();
  EXPECT_FALSE(Shows("CONFIRMATION_POPUP") || Shows("LOADING_01"));
  Tap("FIGHT");
  ASSERT_TRUE(App->FramesUntil([] { return CanTap("Fight"); }));
  AwaitTapAllowed();
  Touch("Fight");
  Touch("Fight");
  ASSERT_TRUE(UntilEnd());
  EXPECT_EQ(Server.Count("/campaign/v2/startStageV3"), 1);
  ASSERT_TRUE(Leave());

  OpenStage();
  EXPECT_EQ(Chosen(), "wall mend - - ") << "the team of the last battle here";
  Tap("Clear");
  EXPECT_EQ(Chosen(), "- - - - ");
}

TEST_F(TeamChoiceTest, SavedTeamsCanBeUsedOnceTheyAreLoaded) {
  const auto sendRequest = [this](bool areAllowed) {
    Server.Player()->Of<Samples::SavedTeams>().AreAllowed = areAllowed;
    The<TeamTabsFacade>()->RequestGetTeams();
    WaitForResponses();
    Wait();
  };
  sendRequest(false);
  OpenStage();
  EXPECT_FALSE(CanTap("Teams") || CanTap("Save"));
  sendRequest(true);
  EXPECT_TRUE(CanTap("Teams") && CanRead("Save")) << Texts();
  sendRequest(false);
  Tap("Add a hero");
  Wait();
  EXPECT_FALSE(CanTap("Teams"));
  sendRequest(true);
  EXPECT_TRUE(CanRead("Heroes") && CanTap("Teams")) << Texts();
}

TEST_F(TeamChoiceTest, ATeamIsChosenFromAllCharactersOrFromSavedTeams) {
  Teams()->OpenCreateTeamSelectionScreen(nullptr);
  for (int32_t place = 0; const char* id : {"sage", "judge"}) Teams()->SelectCharacterForTeam(place++, CharacterOf(id));
  The<TeamTabsFacade>()->CreateAndSaveTeam();
  WaitForResponses();
  The<BackButtonFacade>()->GoHome();
  ASSERT_TRUE(GoHome());

  const auto listed = [] {
    std::map<std::pair<float, float>, std::string> cards;
    for (auto* card : Engine::Scenes::FindAll<SelectableCharacterButtonViewModel>()) {
      const auto position = card->Owner().Position();
      if (card->IsActiveAndEnabled()) cards[{-position.Y, position.X}] = card->CharacterName.Value();
    }
    std::string names;
    for (const auto& [place, name] : cards) names += name + " ";
    return names;
  };
  OpenStage();
  Tap("Clear");
  Choose("Add a hero", "wall");
  Choose("Wall", "mend");
  EXPECT_EQ(Chosen(), "mend - - - ");
  Tap("Mend");
  Wait();
  EXPECT_EQ(listed(), "Mend Judge Chief Sage Wall ") << "selected characters first, then the strongest";
  for (int32_t i = 0; i < 3; ++i) {  // opens the menu, closes it, opens it
    Tap("Power");
    Wait();
  }
  Tap("Level");
  Wait();
  EXPECT_EQ(listed(), "Mend Chief Judge Wall Sage ");
  Tap("Close");
  Wait();
  EXPECT_EQ(Chosen(), "mend - - - ") << "the character to be replaced must stay";

  Tap("Teams");
  Wait();
  Tap("Heroes");
  Wait();
  EXPECT_TRUE(Shows("CHARACTER_SELECT_POPUP"));
  Tap("Judge");
  Wait();
  EXPECT_EQ(Chosen(), "mend judge - - ") << "no slot was opened, so the first free one is filled";
  Tap("Teams");
  Wait();
  Tap("Manage");
  Wait();
  EXPECT_FALSE(CanTap("Choose")) << "teams can't be chosen while they are being sorted";
  Tap("Manage");
  Wait();
  Tap("Choose");
  Wait();
  EXPECT_EQ(Chosen(), "sage judge - - ");
  EXPECT_TRUE(CanSee("SET_ATTACKERS") && CanTap("FIGHT"));

  for (int32_t slot = 2; const char* id : {"wall", "mend"}) Teams()->SelectCharacter(slot++, CharacterOf(id));
  Tap("Teams");
  Wait();
  EXPECT_TRUE(Teams()->IsLastSelectedCharacter(*CharacterOf("mend")))
      << "the character who would leave the full team must be marked";
}

TEST_F(TeamChoiceTest, ACardShowsWhetherAndWhyACharacterIsUnavailable) {
  OpenStage();
  Teams()->SelectCharacter(0, CharacterOf("chief"));
  Teams()->SelectCharacter(1, CharacterOf("judge"));
  Teams()->OpenCharacterSelectionPopup(0);
  Cards cards = Deal({"chief", "judge", "mend", "ember", "ogre"});
  const auto reported = [&](const std::string& id) {
    const SelectableCharacterButtonViewModel& card = *cards[id];
    std::string words = Engine::EnumName(card.SelectionState.Value());
    for (const auto& [flag, word] :
         std::initializer_list<std::pair<bool, const char*>>{{card.IsAvailable, " free"},
                                                             {card.IsLocked, " locked"},
                                                             {card.ShowSelectedCheckMark, " elsewhere"},
                                                             {card.IsLastSelectedCharacter, " here"},
                                                             {card.IsFavorite, " loved"}}) {
      if (flag) words += word;
    }
    return words;
  };
  EXPECT_EQ(reported("chief"), "Selected free here");
  EXPECT_EQ(reported("judge"), "Selected free elsewhere");
  EXPECT_EQ(reported("mend"), "Available free");
  EXPECT_EQ(reported("ember"), "CanUnlock locked");
  EXPECT_EQ(reported("ogre"), "NotUnlocked locked");
  The<CollectionFacade>()->UpdateCharacterFavoriteStatus("mend", true);
  WaitForResponses();
  EXPECT_EQ(reported("mend"), "Available free loved");

  std::string reasons;
  const Engine::Callback<void(const ShowCharacterSelectionTooltipMessage&)> listener = [&](const auto& message) {
    reasons += message.CharInfo->GameItemId() + (message.ShowTooltipExtraText ? "! " : " ");
  };
  MessageRouter::AddListener<ShowCharacterSelectionTooltipMessage>(listener);
  for (const char* id : {"judge", "ember", "ogre"}) cards[id]->SelectCharacter();
  EXPECT_EQ(reasons, "judge! ember ogre! ");
  EXPECT_EQ(Chosen(), "chief judge - - ");
  EXPECT_TRUE(Shows("CHARACTER_SELECT_POPUP"));
  MessageRouter::RemoveListener<ShowCharacterSelectionTooltipMessage>(listener);

  cards["chief"]->SelectCharacter();  // the selected character stays
  EXPECT_EQ(Chosen(), "chief judge - - ");
  EXPECT_FALSE(Shows("CHARACTER_SELECT_POPUP"));

  const auto lent = std::make_shared<PredefinedAttackerCharacterAttributeData>(CharacterOf("frost")->GameItem,
                                                                               GIPredefinedAttacker());
  for (ViewModel* part : cards["mend"]->Owner().FindAll<ViewModel>()) part->UpdateIfDirty(lent);
  EXPECT_EQ(reported("mend"), "Selected free elsewhere");
  cards["mend"]->SelectCharacter();
  EXPECT_TRUE(Shows("POPUP_ADVANCED_CHARACTER_INFO"));
}

// However fast characters are added and removed, even while their figures are loading.
TEST_F(TeamChoiceTest, EachPlaceShowsItsCharacterOnce) {
  OpenStage();
  std::mt19937 random(11);
  const std::string ids[] = {"chief", "judge", "mend", "sage", "wall"};
  for (int32_t round = 0; round < 60; ++round) {
    for (uint32_t changes = random() % 6; changes > 0; --changes) {
      if (random() % 5 == 0) Teams()->RemoveAllCharacters(true);
      Teams()->SelectCharacter(int32_t(random() % 4), CharacterOf(ids[random() % 5]));
      App->Frames(random() % 3);
    }
    ASSERT_EQ(Standing(), Chosen()) << round;
  }
}

// Random taps while some calls fail: no character may be in two places, and all parts of the screen must show the same
// team.
TEST_F(TeamChoiceTest, AfterRandomTapsTheTeamCanFight) {
  static const std::vector<std::string> buttons{
      "Add a hero", "Add a hero", "Add a hero", "Chief",  "Judge",         "Mend",   "Sage",
      "Wall",       "Teams",      "Heroes",     "Choose", "Save",          "Clear",  "Close",
      "Power",      "Level",      "Filter",     "FIGHT",  "Choose others", "Delete", "Yes"};
  ForEachLife(1, 50, [&](uint32_t seed) {
    std::mt19937 random(seed);
    std::string story;
    for (int32_t tap = 0; tap < 200; ++tap) {
      if (!Shows("SET_ATTACKERS")) {
        if (State() == GameState::Pranking) Leave();
        ASSERT_TRUE(GoHome()) << story;
        OpenStage();
        story = "opened ";
      }
      if (random() % 20 == 0) Server.InjectFault("/team/save", Fault(random() % 6));
      const std::string& button = buttons[random() % buttons.size()];
      if (random() % 15 == 0) {
        story += "back ";
        PressBackKey();
      } else if (random() % 10 == 0) {
        const Engine::Vector2 position{float(random() % 1280), float(random() % 720)};
        story += "at " + std::to_string(int(position.X)) + "," + std::to_string(int(position.Y)) + " ";
        TapAt(position);
      } else if (CanTap(button)) {
        story += button + " ";
        Tap(button);
      }
      App->Frames(5 + random() % 12);  // until a popup covers the rest
      if (random() % 2 == 0) continue;
      WaitForResponses();
      App->Frames(10);  // a lost response may restart the game
      if (CanTap("OK")) Tap("OK");
      if (!CanSee("SET_ATTACKERS")) continue;
      ASSERT_EQ(Standing(), Chosen()) << story;
      const auto ids = Teams()->GetPlayerTeam()->GetCharacterIds(false, true);
      ASSERT_EQ(std::set<std::string>(ids.begin(), ids.end()).size(), ids.size()) << story;
      ASSERT_TRUE(CanRead("Your power")) << story;
    }
    Server.ClearFaults();
    TapAt({5, 5});  // closes an open menu that covers the way out
    The<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome()) << story;
    ASSERT_TRUE(Fight("campaign")) << story;
    ASSERT_TRUE(Leave()) << story;
  });
}

TEST_F(TeamChoiceTest, TheSelectionOfDefendersReportsItsResultOnce) {
  std::string received;
  bool willDo = false;
  const auto open = [&] {
    auto context = std::make_shared<SetDefendersTeamSelectionContext>();
    context->TeamSelectionKind = ETeamSelectionKind::Bank;
    context->OnTeamSelectionCompleted = [&](const auto&, const auto&) { return willDo; };
    context->CloseCallback = [&](bool isAssigned) {
      received += isAssigned ? "yes " : "no ";
      UIManager::Instance().ChangeState("HOME");
    };
    Teams()->OpenDefenseScreen(context);
    EXPECT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
    for (int32_t place = 0; const char* id : {"chief", "judge", "mend", "wall"}) {
      Teams()->SelectCharacter(place++, CharacterOf(id));
    }
    Wait(0.2f);
  };
  open();
  Tap("DEFEND");
  EXPECT_TRUE(Shows("SET_DEFENDERS"));
  EXPECT_EQ(received, "");
  willDo = true;
  Tap("DEFEND");
  Wait();
  EXPECT_EQ(received, "yes ");
  EXPECT_TRUE(Shows("HOME"));

  open();
  Tap("Back");
  Wait();
  EXPECT_EQ(received, "yes no ");
  EXPECT_TRUE(Shows("HOME"));
}

TEST_F(TeamChoiceTest, DefendersCanBeChangedAfterViewingOne) {
  auto context = std::make_shared<SetDefendersTeamSelectionContext>();
  context->TeamSelectionKind = ETeamSelectionKind::Bank;
  GISlotRule rule;
  rule.Identifier = "boss";
  rule.AffectedSlots = 1;
  rule.Mandatory = true;
  rule.RequiredCharacters = {"chief"};
  context->Restrictions = std::make_shared<StageRestrictions>();
  context->Restrictions->SlotRules = {rule};
  Teams()->OpenDefenseScreen(context);
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_DEFENDERS"); }));
  Teams()->SelectCharacter(0, CharacterOf("chief"));
  Teams()->OpenCharacterSelectionPopup(0);
  Wait();
  Teams()->OpenCharacterDetailsScreen("chief");
  Wait();
  The<BackButtonFacade>()->GoBack();
  Wait();
  ASSERT_TRUE(Shows("SET_DEFENDERS"));
  EXPECT_FALSE(Teams()->IsBlockedByMandatoryRules());
  Teams()->OpenCharacterSelectionPopup(0);
  Wait();
  EXPECT_TRUE(Shows("CHARACTER_SELECT_POPUP"));
}

// ---- Saving teams

TEST_F(TeamChoiceTest, ATeamCanBeSavedAfterFailuresAndWithoutFreeSlots) {
  const auto tabs = The<TeamTabsFacade>();
  const auto choose = [&](const std::vector<std::string>& ids) {
    for (int32_t place = 0; const std::string& id : ids) Teams()->SelectCharacterForTeam(place++, CharacterOf(id));
    Wait(0.2f);
  };
  while (tabs->HasTeamSlotsAvailable()) {
    Teams()->OpenCreateTeamSelectionScreen(nullptr);
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("New team"); }));
    choose({std::vector{"chief", "judge", "mend", "sage"}.at(tabs->PlayerTeams().size()), "ember", "wall"});
    Server.InjectFault("/team/save", Fault::Refused);
    Tap("SAVE");
    WaitForResponses();
    Wait();
    EXPECT_FALSE(Shows("TEAM_EDITOR_CUSTOMIZE_POPUP"));
    if (CanTap("OK")) Tap("OK");
    Tap("SAVE");
    ASSERT_TRUE(App->FramesUntil([] { return CanRead("Your team"); }));
    Tap("Close");
    EXPECT_TRUE(App->FramesUntil([] { return CanRead("Name and badge"); }));
    The<BackButtonFacade>()->GoHome();
    ASSERT_TRUE(GoHome());
  }
  const auto team = tabs->PlayerTeams().at(0);
  Teams()->OpenCreateTeamSelectionScreen(team);
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("TEAM_EDITOR"); }));
  Wait();
  Teams()->RemoveAllCharacters(true);
  choose({"mend", "sage"});
  Tap("SAVE");
  ASSERT_TRUE(App->FramesUntil([] { return Shows("COLLECTION_TEAMS"); }));
  EXPECT_EQ(tabs->PlayerTeams().at(0)->GetCharacterIds(false, true), (Team::Ids{"mend", "sage"}));

  Teams()->OpenCreateTeamSelectionScreen(tabs->PlayerTeams().at(0));
  Wait();
  const size_t count = tabs->PlayerTeams().size();
  Tap("Delete");
  Wait();
  Tap("Yes");
  ASSERT_TRUE(App->FramesUntil([&] { return tabs->PlayerTeams().size() < count; }));
  Wait();
  EXPECT_TRUE(CanRead("New team"));
}

TEST_F(TeamChoiceTest, ReservesOfAPresetTeamAreListedBesideIt) {
  const auto reserve = [&](const Team::Ids& ids) {
    Client::TTeamConfig record;
    record.Id = "ready";
    for (const std::string& id : ids) {
      auto& character = record.Characters.emplace_back();
      character.Priority = int8_t(record.Characters.size());
      character.CharacterId = id;
    }
    Teams()->OpenCreateTeamSelectionScreen(std::make_shared<LiveOpsTeam>(record));
    EXPECT_TRUE(App->FramesUntil([] { return CanSee("TEAM_EDITOR"); }));
    Wait();
    std::string shown;
    const auto* editor = Engine::Scenes::FindAll<CreateTeamSelectionViewModel>().at(0);
    const Engine::Any& discs = editor->ReserveToons->Elements;
    for (size_t i = 0; i < discs.Count(); ++i) {
      const auto& disc = discs[i].Get<LiveOpsTeamTazoCharacterContext>();
      shown += disc.IsComingSoon ? "soon " : disc.Character->GameItemId() + " ";
    }
    The<BackButtonFacade>()->GoHome();
    EXPECT_TRUE(GoHome());
    return shown;
  };
  EXPECT_EQ(reserve({"chief", "judge", "mend", "wall"}), "");
  EXPECT_EQ(reserve({"chief", "judge", "mend", "wall", "frost", ""}), "frost soon ");
}

// ---- In the tower, where characters stay wounded

TEST_F(TeamChoiceTest, AFallenCharacterMustBeHealedBeforeTheBattle) {
  ASSERT_NO_FATAL_FAILURE(ChooseAfterADefeatInTheTower());
  const auto towers = The<EnduranceTowerFacade>();
  for (const int32_t minimum : {2, 1}) {  // the hero can be healed before the team is complete
    Teams()->CurrentContext()->MinCharactersPerTeam = minimum;
    Teams()->RemoveAllCharacters(true);
    Teams()->SelectCharacter(0, CharacterOf("wall"));
    Wait();
    EXPECT_TRUE(CanTap("Heal") && !CanRead("Add 1 more")) << Texts();
  }
  const std::string hint = "Someone in your team is hurt. Heal your heroes, or choose others.";
  EXPECT_TRUE(CanRead(hint));
  Tap("FIGHT");
  EXPECT_FALSE(Shows("CONFIRMATION_POPUP") || Shows("LOADING_01"));

  const auto made = Engine::Resources::Read<Engine::SceneObject>(
      R"({ "type": "Template", "CharacterEntityViewModel": {}, "CharacterPersistentHpViewModel": { "showHealButton": true } })");
  auto& disc = Engine::Copy(*made);
  disc.Find<CharacterEntityViewModel>()->SetData(CharacterOf("wall"));
  auto& health = *disc.Find<CharacterPersistentHpViewModel>();
  EXPECT_FALSE(health.IsAlive);
  EXPECT_EQ(health.HealPrice.Value() + " " + health.HealPriceIcon->Id(), "1 iron");
  EXPECT_EQ(health.HealState, int32_t(EHealingStates::CanHeal));
  for (const bool isRefused : {true, false}) {
    if (isRefused) Server.InjectFault("/enduranceTower/revive", Fault::Refused);
    health.RequestHeal();
    EXPECT_EQ(health.HealState, int32_t(EHealingStates::IsHealing));
    ASSERT_TRUE(App->FramesUntil([&] { return !towers->IsSomeCharacterBeingHealed(); }));
    WaitForResponses();
    EXPECT_EQ(health.HealState, int32_t(isRefused ? EHealingStates::CanHeal : EHealingStates::IsReady));
    EXPECT_EQ(health.IsAlive, !isRefused);
    if (CanTap("OK")) Tap("OK");
  }
  Wait();
  EXPECT_FALSE(CanRead(hint));
  Tap("FIGHT");
  EXPECT_TRUE(App->FramesUntil([] { return Shows("CONFIRMATION_POPUP"); }));
}

// ---- Analytics

struct RecordedTeams : Kestrix::Analytics::SilentEventApi {
  std::string Received;
  void TrackUI(const Kestrix::Analytics::UIEvent& event, const Kestrix::Analytics::Parameters&) override {
    if (event.ScreenSubcategory != "Teams") return;
    Received = *event.ScreenId + " / " + *event.ScreenName + " / " + *event.ScreenCategory + *event.ScreenContent;
  }
};

TEST_F(TeamChoiceTest, TheFinalTeamIsTracked) {
  RecordedTeams analytics;
  Kestrix::Analytics::AnalyticsPackage::AnalyticsEventApi =
      Engine::Ref<Kestrix::Analytics::IAnalyticsEventApi>(analytics);
  const auto leave = [&] {
    Wait();
    The<BackButtonFacade>()->GoHome();
    EXPECT_TRUE(GoHome());
    return std::exchange(analytics.Received, "");
  };
  OpenStage();
  Teams()->SelectCharacter(0, CharacterOf("mend"));
  const std::string power = std::to_string(Teams()->GetPlayerTeam()->GetTotalPower());
  EXPECT_EQ(leave(), R"(SET_ATTACKERS / Battle Team Config / Battle
                [
                    [type: "team_id", value: ""],
                    [type: "team_name", value: ""],
                    [type: "team_selection_kind", value: "Campaign"],
                    [type: "power", value: ")" +
                         power + R"("],
                    [type: "characters", value: "["mend"]"],
                    [type: "characters_selected", value: "4"],
                    [type: "opponent_power", value: "1692"],
                    [type: "status_on_unload", value: "battle_team_config_not_completed"]
                ])");
  Teams()->OpenCreateTeamSelectionScreen(nullptr);
  EXPECT_EQ(leave(), R"(TEAM_EDITOR / Create New Team / Roster
                [
                    [type: "team_id", value: ""],
                    [type: "team_name", value: ""],
                    [type: "available_slots", value: "3"],
                    [type: "slots_used", value: "0"],
                    [type: "characters", value: "[]"],
                    [type: "status_on_unload", value: "Editing"]
                ])");
}

}  // namespace
}  // namespace Quib
