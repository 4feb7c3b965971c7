#include "source/Features/Teams/Selection/TeamSelectionAnalytics.h"

#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

struct Entry {
  const char* Key;
  std::string Value;
};
using Entries = std::vector<Entry>;

// The analytics server expects exactly this white space.
static std::string Content(const Entries& entries) {
  const std::string indent(16, ' ');
  std::string content = "\n" + indent + "[";
  for (const Entry& entry : entries) {
    content += "\n" + indent + "    [type: \"" + entry.Key + "\", value: \"" + entry.Value + "\"]";
    if (&entry != &entries.back()) content += ",";
  }
  return content + "\n" + indent + "]";
}

// ---- A saved team

static std::string Edited(const Team* team) {  // null: the player has deleted the team
  if (!team) return "Team Deleted";
  const auto tabs = The<TeamTabsFacade>();
  const bool hasTabs = tabs->IsTeamTabsAvailable();
  return Content({{"team_id", team->Id},
                  {"team_name", team->Name},
                  {"available_slots", std::to_string(hasTabs ? tabs->AvailableTeamSlotsAmount() : 0)},
                  {"slots_used", std::to_string(hasTabs ? tabs->PlayerTeams().size() : 0)},
                  {"characters", team->GetTeamCharactersAnalytics()},
                  {"status_on_unload", team->IsDirty() ? "Editing" : "Team Saved"}});
}
static std::string Previewed(const LiveOpsTeam& team) {
  return Content({{"team_id", team.Id},
                  {"team_name", team.Name},
                  {"power", std::to_string(team.GetTotalPower())},
                  {"unlocked", std::to_string(team.GetUnlockedCharactersCount())},
                  {"characters", team.GetTeamCharactersAnalytics()}});
}

static Kestrix::Analytics::UIEvent ForSaving(const TeamSelectionContext* context, const Team& team) {
  Kestrix::Analytics::UIEvent event{.ScreenId = TeamsStates::TEAM_EDITOR, .ScreenCategory = "Roster"};
  const auto* editor = dynamic_cast<const CreateTeamSelectionContext*>(context);
  if (!editor) return event;
  switch (editor->ContextType) {
    case ECreateTeamSelectionContextType::Create:
      event.ScreenName = "Create New Team";
      event.ScreenContent = Edited(&team);
      break;
    case ECreateTeamSelectionContextType::Edit:
      event.ScreenName = "Edit Team";
      event.ScreenContent = Edited(editor->PlayerTeam.get());
      break;
    case ECreateTeamSelectionContextType::Preview:
      event.ScreenName = "Team Overview";
      if (editor->LiveOpsTeam) event.ScreenContent = Previewed(*editor->LiveOpsTeam);
      break;
  }
  return event;
}

// ---- A team for a battle

static Kestrix::Analytics::UIEvent ForBattle(const TeamSelectionContext* context, const Team& team) {
  const auto selection = The<TeamSelectionFacade>();
  Kestrix::Analytics::UIEvent event{.ScreenName = "Battle Team Config", .ScreenCategory = "Battle"};
  Entries entries{{"team_id", team.Id},
                  {"team_name", team.Name},
                  {"team_selection_kind", std::string(Engine::EnumName(selection->CurrentTeamSelectionKind()))},
                  {"power", std::to_string(team.GetTotalPower())},
                  {"characters", team.GetTeamCharactersAnalytics()},
                  {"characters_selected", std::to_string(team.CharacterIds.size())}};  // empty slots count
  if (const auto* attack = dynamic_cast<const SetAttackerTeamSelectionContext*>(context)) {
    event.ScreenId = TeamsStates::SET_ATTACKERS;
    const bool isComplete = !selection->HasPossibleSelection();
    entries.push_back({"opponent_power", std::to_string(attack->GetTotalDefenderTeamPower())});
    entries.push_back({"status_on_unload", isComplete ? "attack_initiated" : "battle_team_config_not_completed"});
  } else if (dynamic_cast<const SetDefendersTeamSelectionContext*>(context)) {
    event.ScreenId = UIStateConstants::SET_DEFENDERS;
  } else {
    return event;
  }
  event.ScreenContent = Content(entries);
  return event;
}

void TeamSelectionAnalytics::TrackScreen() {
  const auto selection = The<TeamSelectionFacade>();
  const auto* context = selection->CurrentContext().get();
  const Team& team = *selection->GetPlayerTeam();
  const bool isEditor = selection->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  auto event = isEditor ? ForSaving(context, team) : ForBattle(context, team);
  event.ScreenType = UIScreenType::Screen();
  event.ScreenSubcategory = "Teams";
  event.InteractionType = UIInteractionType::Load();
  AnalyticsManager::TrackUI(event);
}

}  // namespace Quib
