#include "source/Features/Characters/Figures/CharacterInstanceHandle.h"

namespace Quib {

CharacterInstanceHandle::CharacterInstanceHandle(std::string) { Engine::NotBuilt("CharacterInstanceHandle"); }
CharacterInstanceHandle::~CharacterInstanceHandle() = default;
std::string CharacterInstanceHandle::Id() const { Engine::NotBuilt("CharacterInstanceHandle::Id"); }
Engine::Ref<Engine::SceneObject> CharacterInstanceHandle::Instance() const {
  Engine::NotBuilt("CharacterInstanceHandle::Instance");
}
Engine::Ref<Engine::Animator> CharacterInstanceHandle::Animator() const {
  Engine::NotBuilt("CharacterInstanceHandle::Animator");
}
void CharacterInstanceHandle::Free() { Engine::NotBuilt("CharacterInstanceHandle::Free"); }
void CharacterInstanceHandle::SetInstance(Engine::SceneObject&) {
  Engine::NotBuilt("CharacterInstanceHandle::SetInstance");
}
void CharacterInstanceHandle::AddAssetHandle(AssetHandleRef) {
  Engine::NotBuilt("CharacterInstanceHandle::AddAssetHandle");
}
void CharacterInstanceHandle::AddInstanceHandle(std::shared_ptr<IInstanceHandle<Engine::SceneObject>>) {
  Engine::NotBuilt("CharacterInstanceHandle::AddInstanceHandle");
}
void CharacterInstanceHandle::SetVoice(Held) { Engine::NotBuilt("CharacterInstanceHandle::SetVoice"); }

}  // namespace Quib
