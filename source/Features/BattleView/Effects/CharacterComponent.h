#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class BaseFadeAnimationComponent;
class DeathAnimationComponent;
class FollowerComponent;
class IAnimationBuffer;
class ReviveAnimationComponent;

// How a fighter goes when he is knocked out, and comes back.
class CharacterComponent : public BaseSceneComponent {
 public:
  void SetUpComponent(DeathAnimationComponent& deathComponent, ReviveAnimationComponent& reviveComponent,
                      FollowerComponent& followerComponent);
  void PlayFadeOutAnimation();
  void PlayFadeInAnimation();
  void HideCharacterMesh();

  void HandleSceneStart() override;  // he wears the logo of his side

 private:
  void Play(BaseFadeAnimationComponent& fade, BaseFadeAnimationComponent& ended) const;

  Engine::Ref<DeathAnimationComponent> _deathAnimationComponent;
  Engine::Ref<ReviveAnimationComponent> _reviveAnimationComponent;
  Engine::Ref<FollowerComponent> _followerComponent;
  DESCRIBED(CharacterComponent)
};

// What can play clips.
class AnimationComponent : public BaseSceneComponent {
 public:
  bool CanBlend = false;                                     // one clip into the next
  Engine::Ref<IAnimationBuffer> GetAnimationBuffer() const;  // none: it plays nothing
  DESCRIBED(AnimationComponent)
};

// Hears the commands in the clips of its object.
class EventDispatcherComponent : public BaseSceneComponent {
 public:
  void SendCommand(const std::string& command) const;

 private:
  bool _flushEventsToConsole = false;  // for the authors' tools, as the next one
  std::vector<std::string> CommandsToDebug;
  DESCRIBED(EventDispatcherComponent)
};

}  // namespace Quib
