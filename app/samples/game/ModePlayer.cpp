#include "app/samples/game/ModePlayer.h"

#include <map>

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/PlayerCharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"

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

// As the screen of the team does: whom the mode has brought stays.
static void ChooseTeam(TeamSelectionFacade& selection) {
  const auto characters = Glidan::ServiceFactory::Instance().Resolve<CharacterFacade>();
  std::vector<std::string> ids = ModePlayer::Team;
  if (ids.empty()) {
    for (const auto& character : characters->GetUnlockedCharactersList()) ids.push_back(character->GameItemId());
  }
  selection.RemoveAllCharacters(true);
  for (const std::string& id : ids) {
    selection.SelectCharacter(selection.GetPlayerTeam()->GetNumberOfCharacters(),
                              characters->GetCharacterByGameItemId(id));
  }
}

void ModePlayer::Begin(const std::string& mode) {
  const auto found = All().find(mode);
  if (found == All().end()) throw Engine::ArgumentError("There is no mode " + mode + ".");
  found->second();
  auto selection = Glidan::ServiceFactory::Instance().Resolve<TeamSelectionFacade>();
  ChooseTeam(*selection);
  const auto context = selection->CurrentContext();
  if (!context || !context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context)) {
    throw Engine::InvalidOperationError("Nobody wants a team for " + mode + ".");
  }
  selection->FinishSetAttackersSelection();
}

}  // namespace Quib
