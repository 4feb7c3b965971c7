#include "app/samples/game/ModePlayer.h"

#include <map>

#include "app/samples/game/Hands.h"
#include "engine/core/Error.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/PlayerCharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

static std::map<std::string, void (*)()>& All() {
  static std::map<std::string, void (*)()> modes;
  return modes;
}
ModePlayer::Mode::Mode(const std::string& name, void (*select)()) { All()[name] = select; }

std::vector<std::string> ModePlayer::Modes() {
  std::vector<std::string> names;
  for (const auto& [name, select] : All()) names.push_back(name);
  return names;
}

// Replaces the team's characters, except for those that the mode itself has added.
static void FillTeam(TeamSelectionFacade& selection) {
  const auto characters = Glidan::ServiceFactory::Instance().Resolve<CharacterFacade>();
  std::vector<std::string> ids = ModePlayer::Team;
  if (ids.empty()) {
    for (const auto& character : characters->GetUnlockedCharactersList()) ids.push_back(character->GameItemId());
  }
  selection.RemoveAllCharacters(true);
  for (const std::string& id : ids) {
    const auto character = characters->GetCharacterByGameItemId(id);
    if (!character || !character->Unlocked()) throw Engine::ArgumentError("The player has no " + id + ".");
    selection.SelectCharacter(selection.GetPlayerTeam()->GetNumberOfCharacters(), character);
  }
}

using Selection = Engine::Ref<TeamSelectionFacade>;

static int32_t _attempt = 0;  // counts the attempts; only the latest one continues
void ModePlayer::GiveUp() { ++_attempt; }
std::function<bool()> ModePlayer::MakeAttemptCheck() {
  const Selection selection = Glidan::ServiceFactory::Instance().Resolve<TeamSelectionFacade>();
  return [selection, attempt = _attempt] { return selection && attempt == _attempt; };
}

static bool TryPress(const char* button) {
  if (!Hands::CanTap(button)) return false;
  Hands::Touch(button);
  return true;
}

// Presses the fight button on the team screen when it appears, until the screen closes. Messages and offers that cover
// the button are closed first.
static Engine::Routine PressFight() {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  const auto isChoosing = [=] { return isWanted() && UIManagerUtils::IsAtUIState(TeamsStates::SET_ATTACKERS); };
  co_await Engine::Until([=] { return !isWanted() || isChoosing(); });
  for (bool hasPressed = false; isChoosing();) {
    if (TryPress("FIGHT") || TryPress("Fight")) {
      hasPressed = true;
    } else if (!hasPressed && !TryPress("OK")) {
      TryPress("Close");
    }
    for (int32_t frame = 0; frame < 3; ++frame) {  // the screen needs them to react
      co_await Engine::NextFrame();
      if (!isChoosing()) co_return;
    }
  }
}

void ModePlayer::ChooseTeam() {
  FillTeam(*Glidan::ServiceFactory::Instance().Resolve<TeamSelectionFacade>());
  Engine::Routines::Start(PressFight());
}

static Engine::Routine FightWhenTeamRequested(Selection selection, TeamSelectionFacade::Context earlier) {
  const auto isWanted = ModePlayer::MakeAttemptCheck();
  co_await Engine::Until([=] { return !isWanted() || selection->CurrentContext() != earlier; });
  if (isWanted()) ModePlayer::ChooseTeam();
}

void ModePlayer::Begin(const std::string& mode) {
  const auto found = All().find(mode);
  if (found == All().end()) throw Engine::ArgumentError("Unknown mode: " + mode + ".");
  const Selection selection = Glidan::ServiceFactory::Instance().Resolve<TeamSelectionFacade>();
  const auto earlier = selection->CurrentContext();
  GiveUp();
  found->second();
  if (selection->CurrentContext() != earlier) {
    ChooseTeam();
  } else {
    Engine::Routines::Start(FightWhenTeamRequested(selection, earlier));
  }
}

}  // namespace Quib
