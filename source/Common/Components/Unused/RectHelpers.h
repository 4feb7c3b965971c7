#pragma once

#include "engine/ui/UiRect.h"

// Rectangles that take their size or place from another one.
namespace Quib {

// As large as another one and its borders, once that has been laid out.
class UIRectCopyWithBorder : public Engine::UiComponent {
 public:
  void Recalculate();
  void HandleEnable() override { StartRoutine(CopySize()); }

 private:
  Engine::Routine CopySize();
  Engine::Ref<Engine::UiRect> _rectReference;
  Engine::Vector2 _borders;
  float _limit = 0.5f;  // narrower: not laid out yet
  DESCRIBED(UIRectCopyWithBorder)
};

// Moves its object to where another one stands, some frames after it was switched on.
class UIRectTransformCopy : public Engine::UiComponent {
 public:
  int32_t framesToWait = 1;
  void HandleEnable() override { StartRoutine(CopyPlace()); }

 private:
  Engine::Routine CopyPlace();
  Engine::Ref<Engine::UiRect> _rectReference;
  DESCRIBED(UIRectTransformCopy)
};

// Moves its object between two others, at a distance from the line that is chosen at random whenever it is enabled.
class UIRectLerp : public Engine::UiComponent {
 public:
  Engine::Ref<Engine::UiRect> positionStart, positionEnd;
  float followRatio = 0, xOffsetRatio = 0, yOffsetRatio = 0;  // animated
  float MaxXAmplitude = 110, MaxYAmplitude = 60;
  static float ToOffset(float amplitude);
  void HandleEnable() override;
  void HandleFrame() override;

 protected:
  virtual Engine::Vector2 DrawOffset() const { return {ToOffset(MaxXAmplitude), ToOffset(MaxYAmplitude)}; }
  virtual Engine::Vector3 PlaceOf(const Engine::SceneObject& object) const { return object.LocalPosition(); }
  virtual void MoveTo(Engine::Vector3 place) { Owner().SetLocalPosition(place); }

 private:
  Engine::Vector2 _offset;
  DESCRIBED(UIRectLerp)
};
// The same, on either side of the line.
class UIRectLerp2 : public UIRectLerp {
 protected:
  Engine::Vector2 DrawOffset() const override;
  DESCRIBED(UIRectLerp2)
};
// The same between rectangles that have other parents.
class UIRectLerpGlobal : public UIRectLerp2 {
 protected:
  Engine::Vector3 PlaceOf(const Engine::SceneObject& object) const override { return object.Position(); }
  void MoveTo(Engine::Vector3 place) override { Owner().SetPosition(place); }
  DESCRIBED(UIRectLerpGlobal)
};

}  // namespace Quib
