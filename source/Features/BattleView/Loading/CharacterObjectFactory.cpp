#include "source/Features/BattleView/Loading/CharacterObjectFactory.h"

#include "engine/assets/Resources.h"
#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Features/BattleView/Stage/VadovRimLightController.h"

namespace Quib {

void CharacterObjectFactory::ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) {
  MakeFighter(*figure.Instance());
  ready();
}

// The fade has an object of its own, because it continues while the fighter is hidden.
template <class T>
static T& MakeFade(const char* templatePath, CharacterComponent& character, const char* suffix) {
  const auto model = Engine::Resources::Load<Engine::SceneObject>(templatePath);
  const auto parent = character.Owner().Parent();
  auto& object = model ? Engine::Copy(model, parent) : Engine::SceneObject::Create("", parent);
  object.Name = character.Owner().Name + suffix;
  T& fade = object.Require<T>();
  fade.SetUpComponent(character);
  return fade;
}

void CharacterObjectFactory::MakeFighter(Engine::SceneObject& model) {
  auto& actor = model.Require<SceneActor>();
  auto& character = model.Require<CharacterComponent>();
  auto& animation = model.Require<AnimationComponent>();
  auto& follower = model.Require<FollowerComponent>();
  model.Require<AnimationBuffer>();
  model.Require<SubHelperContainerComponent>();
  model.Require<EventDispatcherComponent>();
  model.Require<QuibSoundDispatcher>();
  model.Require<VadovRimLightController>();
  auto& death = MakeFade<DeathAnimationComponent>("vadov/particles/death_animation", character, " death component");
  auto& revival =
      MakeFade<ReviveAnimationComponent>("vadov/particles/revive_animation", character, " revive component");
  character.SetUpComponent(death, revival, follower);
  actor.SetUpComponent(character);
  animation.CanBlend = true;
  model.SetActive(true);
}

}  // namespace Quib
