/*
 * Keeps a flat shadow under its target. The start of the scene records the target's local height
 * and the shadow's own scale, and each late frame measures the target's rise against them. Without
 * a target or that record, the late frame does nothing.
 */
#include "source/Common/Components/Shadow.h"

#include <algorithm>

#include "engine/render/Renderer.h"

namespace Quib {

DESCRIBE(Shadow, Engine::Component, Target, MinScale, HeightPercentageToScale);

void Shadow::CopyTo(Shadow& target) const {
  target.MinScale = MinScale;
  target.HeightPercentageToScale = HeightPercentageToScale;
  target.Owner().SetLocalPosition(Owner().LocalPosition());
  target.Owner().SetLocalRotation(Owner().LocalRotation());
  target.Owner().SetLocalScale(Owner().LocalScale());
}

void Shadow::HandleSceneStart() {
  if (!Target) return;
  _initialHeight = Target->LocalPosition().Y;
  _initialScale = Owner().LocalScale();
}

void Shadow::HandleLateFrame() {
  if (!Target || !_initialHeight) return;
  const Engine::Vector3 above = Target->Position();
  Owner().SetPosition({above.X, 0, above.Z});
  const Engine::Vector3 place = Owner().LocalPosition();
  Owner().SetLocalPosition({place.X, 0, place.Z});

  const float height = Target->LocalPosition().Y - *_initialHeight;
  const bool isSeen = height > MINIMAL_HEIGHT_THRESHOLD;
  // With an initial scale of 1 and a factor of 0.7, a rise of 0.5 gives 0.65. The outer minimum
  // keeps a target slightly below its start from enlarging the shadow.
  const auto shrunk = [&](float initial) {
    return std::min(std::max(initial - height * HeightPercentageToScale, MinScale), initial);
  };
  if (isSeen) Owner().SetLocalScale({shrunk(_initialScale.X), shrunk(_initialScale.Y), shrunk(_initialScale.Z)});
  if (auto renderer = Owner().Find<Engine::Renderer>()) renderer->SetEnabled(isSeen);
}

}  // namespace Quib
