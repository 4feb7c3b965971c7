#include "source/Features/Teams/Selection/TeamSavedNotice.h"

#include <algorithm>

namespace Quib {

Engine::Routine TeamSavedNotice::ShowSaved() {
  IsTeamSaved = "team_editor_team_saved_success";
  for (float left = 2.5f; left > 0; left -= Engine::Time::Delta()) {
    TeamSavedAlpha = std::min(left * 2, 1.0f);
    co_await Engine::NextFrame();
  }
  TeamSavedAlpha = 0.f;
}

}  // namespace Quib
