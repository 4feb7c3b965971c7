#include "source/Features/BattleView/Effects/PropManager.h"

#include "engine/core/Error.h"

namespace Quib {

void PropManager::AddPropTemplate(const std::string&, const Engine::Ref<Engine::SceneObject>&) {
  Engine::NotBuilt("PropManager::AddPropTemplate");
}
bool PropManager::IsProp(const std::string&) const { Engine::NotBuilt("PropManager::IsProp"); }
void PropManager::RequestProps(const std::string&, int32_t) { Engine::NotBuilt("PropManager::RequestProps"); }
void PropManager::ResetProps() { Engine::NotBuilt("PropManager::ResetProps"); }

}  // namespace Quib
