#include "source/Features/Home/UIStateResolver.h"

namespace Quib {

void UIStateResolver::GoToBankManager() { Engine::NotBuilt("UIStateResolver::GoToBankManager"); }
void UIStateResolver::GoToStore(EStoreIdentifier) { Engine::NotBuilt("UIStateResolver::GoToStore"); }
void UIStateResolver::GoToStore(const std::shared_ptr<PlayerItemStore>&) {
  Engine::NotBuilt("UIStateResolver::GoToStore");
}
void UIStateResolver::GoToEventLeaderboard(const std::shared_ptr<EventLeaderboardInfo>&) {
  Engine::NotBuilt("UIStateResolver::GoToEventLeaderboard");
}
void UIStateResolver::GotoGacha(const std::string&) { Engine::NotBuilt("UIStateResolver::GotoGacha"); }
void UIStateResolver::GoToStageRelatedAct(const std::string&) {
  Engine::NotBuilt("UIStateResolver::GoToStageRelatedAct");
}
void UIStateResolver::GoToTournamentHub() { Engine::NotBuilt("UIStateResolver::GoToTournamentHub"); }
void UIStateResolver::GoToGiftGrab() { Engine::NotBuilt("UIStateResolver::GoToGiftGrab"); }
void UIStateResolver::GoToAllianceWarsHomeSlot() { Engine::NotBuilt("UIStateResolver::GoToAllianceWarsHomeSlot"); }
void UIStateResolver::GoToAllianceWars(int64_t) { Engine::NotBuilt("UIStateResolver::GoToAllianceWars"); }

}  // namespace Quib
