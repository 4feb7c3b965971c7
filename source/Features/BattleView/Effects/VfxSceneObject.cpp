#include "source/Features/BattleView/Effects/VfxSceneObject.h"

namespace Quib {

DESCRIBE(VfxSceneObject, BaseSceneObject);

void VfxSceneObject::PlayOneShot(OnVfxFinishedCallback finished) {
  const auto component = Owner().Find<IVadovVfxComponent>();
  if (!component) return;
  ++_playCount;
  _finished = std::move(finished);
  component->VfxFinished.Remove(Engine::Bind<&VfxSceneObject::HandleFinished>(this));
  component->VfxFinished.Add(Engine::Bind<&VfxSceneObject::HandleFinished>(this));
  component->Play();
}
void VfxSceneObject::PlayPersistent(OnVfxFinishedCallback finished) { PlayOneShot(std::move(finished)); }

void VfxSceneObject::Stop() {
  if (const auto component = Owner().Find<IVadovVfxComponent>()) component->Stop();
}

void VfxSceneObject::HandleFinished() {
  if (const auto finished = std::exchange(_finished, {})) finished(*this);
}

}  // namespace Quib
