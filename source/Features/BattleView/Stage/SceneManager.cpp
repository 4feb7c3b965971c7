#include "source/Features/BattleView/Stage/SceneManager.h"

#include "engine/core/Error.h"

namespace Quib::BattleView {

void SceneManager::SetStage(EStage, bool) { Engine::NotBuilt("SceneManager::SetStage"); }
void SceneManager::SetAttacker(const std::string&) { Engine::NotBuilt("SceneManager::SetAttacker"); }
void SceneManager::SetDefenders(const std::vector<std::string>&) { Engine::NotBuilt("SceneManager::SetDefenders"); }
void SceneManager::ResetFollowers() { Engine::NotBuilt("SceneManager::ResetFollowers"); }
void SceneManager::AimObject(const std::string&, const std::string&) { Engine::NotBuilt("SceneManager::AimObject"); }
Engine::Vector3 SceneManager::GetAttackerPosition() const { Engine::NotBuilt("SceneManager::GetAttackerPosition"); }

}  // namespace Quib::BattleView
