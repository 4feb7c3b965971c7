#include "source/Features/BattleView/Animation/AnimationCommand.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

bool CommandCall::Says(size_t, std::string_view) const { Engine::NotBuilt("CommandCall::Says"); }
Engine::Ref<ISceneObject> CommandCall::GetSceneObject(const std::string&, bool) const {
  Engine::NotBuilt("CommandCall::GetSceneObject");
}
std::vector<Engine::Ref<ISceneObject>> CommandCall::GetSceneObjects(const std::string&, bool) const {
  Engine::NotBuilt("CommandCall::GetSceneObjects");
}
std::string CommandCall::GetHelperName(const std::string&) const { Engine::NotBuilt("CommandCall::GetHelperName"); }
std::vector<Engine::Ref<HelperComponent>> CommandCall::GetHelpers(const std::string&) const {
  Engine::NotBuilt("CommandCall::GetHelpers");
}
void CommandCall::TrySetMirrorCamera(const std::string&) const { Engine::NotBuilt("CommandCall::TrySetMirrorCamera"); }

NameMap<const AnimationCommand*>& AnimationCommand::All() {
  static NameMap<const AnimationCommand*> all;
  return all;
}
const AnimationCommand* AnimationCommand::Find(std::string_view word) {
  const auto found = All().find(word);
  return found == All().end() ? nullptr : found->second;
}

void QuibAnimationCommandHandler::HandleCommand(const std::string&, const Engine::Ref<ISceneObject>&) {
  Engine::NotBuilt("QuibAnimationCommandHandler::HandleCommand");
}

}  // namespace Quib
