#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class BaseFadeAnimationComponent;
class DeathAnimationComponent;
class FollowerComponent;
class IAnimationBuffer;
class ReviveAnimationComponent;

// Makes a fighter disappear when it is knocked out, and reappear when it is revived.
class CharacterComponent : public BaseSceneComponent {
 public:
  void SetUpComponent(DeathAnimationComponent& deathComponent, ReviveAnimationComponent& reviveComponent,
                      FollowerComponent& followerComponent);
  void PlayFadeOutAnimation();
  void PlayFadeInAnimation();
  void HideCharacterMesh();

  void HandleSceneStart() override;  // shows the logo of the fighter's side

 private:
  void Play(BaseFadeAnimationComponent& fade, BaseFadeAnimationComponent& ended) const;

  Engine::Ref<DeathAnimationComponent> _deathAnimationComponent;
  Engine::Ref<ReviveAnimationComponent> _reviveAnimationComponent;
  Engine::Ref<FollowerComponent> _followerComponent;
  DESCRIBED(CharacterComponent)
};

// Lets clips play on its object.
class AnimationComponent : public BaseSceneComponent {
 public:
  bool CanBlend = false;                                     // one clip blends into the next
  Engine::Ref<IAnimationBuffer> GetAnimationBuffer() const;  // none: it plays nothing
  DESCRIBED(AnimationComponent)
};

// Receives the commands of the clips that play on its object.
class EventDispatcherComponent : public BaseSceneComponent {
 public:
  void SendCommand(const std::string& command) const;

 private:
  // For the authors' tools.
  bool _flushEventsToConsole = false;
  std::vector<std::string> CommandsToDebug;
  DESCRIBED(EventDispatcherComponent)
};

}  // namespace Quib
