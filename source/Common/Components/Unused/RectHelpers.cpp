/*
 * Gives an object its size or place from other rectangles. The two copying components wait in a
 * routine and then copy once, while the UIRectLerp family places its object anew in each frame.
 * There the offset is drawn on enabling, and derived classes change only how it is drawn or in
 * which space places are read and written.
 */
#include "source/Common/Components/Unused/RectHelpers.h"

#include <algorithm>

#include "engine/core/Random.h"

namespace Quib {

DESCRIBE(UIRectCopyWithBorder, Engine::UiComponent, _rectReference, _borders, _limit, Recalculate);
DESCRIBE(UIRectTransformCopy, Engine::UiComponent, _rectReference, framesToWait);
DESCRIBE(UIRectLerp, Engine::UiComponent, positionStart, positionEnd, followRatio, xOffsetRatio, yOffsetRatio,
         MaxXAmplitude, MaxYAmplitude);
DESCRIBE(UIRectLerp2, UIRectLerp);
DESCRIBE(UIRectLerpGlobal, UIRectLerp2);

// ---- Sizes

void UIRectCopyWithBorder::Recalculate() {
  // An inactive object can be skipped, as HandleEnable starts the copy when it is switched on.
  if (Owner().IsActiveInScene()) StartRoutine(CopySize());
}

Engine::Routine UIRectCopyWithBorder::CopySize() {
  co_await Engine::EndOfFrame();
  while (_rectReference && _rectReference->Size().X <= _limit) co_await Engine::NextFrame();
  // The wait also ends when the reference is gone.
  if (!_rectReference) co_return;
  const Engine::Vector2 size = _rectReference->Size() + _borders;
  GetRect().SetSize(0, size.X);
  GetRect().SetSize(1, size.Y);
}

// ---- Places

Engine::Routine UIRectTransformCopy::CopyPlace() {
  for (int32_t frame = 0; frame < framesToWait; ++frame) co_await Engine::NextFrame();
  if (_rectReference) Owner().SetPosition(_rectReference->Owner().Position());
}

// Puts the bounds in order for either sign: 110 draws from 0 to 110, and -60 from -60 to 0.
float UIRectLerp::ToOffset(float amplitude) {
  return Engine::Random::Range(std::min(amplitude, 0.0f), std::max(amplitude, 0.0f));
}

Engine::Vector2 UIRectLerp2::DrawOffset() const {
  return {Engine::Random::Range(-MaxXAmplitude, MaxXAmplitude), Engine::Random::Range(-MaxYAmplitude, MaxYAmplitude)};
}

void UIRectLerp::HandleEnable() { _offset = DrawOffset(); }

void UIRectLerp::HandleFrame() {
  if (!positionStart || !positionEnd) return;
  // A ratio of 0 keeps the object on the line; an offset of 80 at ratio 0.5 puts it 40 aside.
  const Engine::Vector3 beside{_offset.X * xOffsetRatio, _offset.Y * yOffsetRatio, 0};
  MoveTo(Engine::Lerp(PlaceOf(positionStart->Owner()), PlaceOf(positionEnd->Owner()), followRatio) + beside);
}

}  // namespace Quib
