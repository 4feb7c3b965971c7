#pragma once

#include "engine/scene/Component.h"

namespace Engine {
struct Animator;
struct Image;
struct Label;
}  // namespace Engine

namespace Quib {

struct VadovVfxIconConfig;

// One icon of a buff.
class CharacterBuffStackItem : public Engine::Component {
 public:
  void SetData(const VadovVfxIconConfig& look, bool isNew);  // hides the number
  void ShowCount(int32_t count);
  void Ping() { Play("Ping"); }
  void Rest();  // called by its clips when they end: switches the animator off, since there may be a hundred icons

 private:
  void Play(const char* trigger);

  Engine::Ref<Engine::Image> BackgroundImage, IconImage;
  Engine::Ref<Engine::SceneObject> Outline;
  Engine::Ref<Engine::Label> StackCounterText;
  DESCRIBED(CharacterBuffStackItem)
};

}  // namespace Quib
