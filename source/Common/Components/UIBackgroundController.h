#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/BgColorSet.h"

namespace Quib {

// One of several backgrounds with the same parent. When it is shown, it fades in and the others fade out. The image's
// own material has three colours for it, from top to bottom.
class UIBackgroundController : public Engine::MeshEffect {
 public:
  void HandleCreation() override;
  void HandleFrame() override;
  void UpdateBackground();
  void SetEventBackgroundColor(const BgColorSet& colors);
  void SetBackgroundEnabled(bool isEnabled) { Owner().SetActive(isEnabled); }
  void Modify(Engine::VertexList& mesh) override;

 private:
  Engine::Ref<Engine::Image> Picture();

  Engine::Ref<Engine::Image> _image;
  float _alphaTrans = 0.05f, _nextAlphaValue = 1, _velocityReference = 0;
  DESCRIBED(UIBackgroundController)
};

}  // namespace Quib
