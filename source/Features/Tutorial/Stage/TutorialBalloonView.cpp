/*
 * Shows a speech balloon as a descriptor asks: size, anchor and pivot first, then the tail and the
 * localized text. The balloon's size and font are divided by the screen's ratio, and its position
 * is multiplied by it. HandleCreation must have stored the font size before Show sets the text.
 */
#include "source/Features/Tutorial/Stage/TutorialBalloonView.h"

#include <algorithm>
#include <cmath>

#include "source/Common/Localization/Localized.h"

namespace Quib {

DESCRIBE(TutorialBalloonView, Engine::Component, _balloon, _text, _tails, _topLeftAnchor, _topRightAnchor,
         _bottomLeftAnchor, _bottomRightAnchor);

void TutorialBalloonView::HandleCreation() {
  if (_text) _fontSize = _text->FontSize;
}

void TutorialBalloonView::Hide() {
  if (_balloon) _balloon->SetActive(false);
}

void TutorialBalloonView::Show(const std::shared_ptr<BalloonDescriptor>& descriptor, float ratio) {
  if (!_balloon) return;
  if (!descriptor) return Hide();
  _balloon->SetActive(true);
  Engine::UiRect& rect = _balloon->Require<Engine::UiRect>();
  // With a ratio of 0.8 a width of 400 becomes 500, and an X of 100 becomes 80.
  rect.SizeDelta = Engine::Vector2{descriptor->Width, descriptor->Height} / ratio;
  SetAnchor(rect, descriptor->Anchor, descriptor->X * ratio, descriptor->Y * ratio);
  SetPivot(rect, descriptor->Pivot);
  ShowTail(*descriptor);  // after the size is set, because the tail stands on an edge
  if (!_text) return;
  // Computed from the stored size, not from the present one, so repeated calls don't enlarge the
  // text. A size of 30 at 0.8 gives 37.5, cut to 37.
  _text->FontSize = std::trunc(_fontSize / ratio);
  _text->Text = Localized(descriptor->LocalizationKey);
}

// ---- The tail

static constexpr float _bend = 60;  // degrees from Angle 0 to Angle 1; at 0.5 the tail is straight

void TutorialBalloonView::ShowTail(const BalloonDescriptor& descriptor) {
  // The edge's value is the index into _tails, so their order must match the enum. A negative
  // value turns into a huge size_t and fails the range test.
  const auto index = size_t(descriptor.Tail);
  const bool hasTail = descriptor.Tail != ETutorialArrowBehaviour::NoArrow && index < _tails.size();
  const auto tail = hasTail ? _tails[index] : nullptr;
  if (_currentTail && !(_currentTail == tail)) _currentTail->SetActive(false);
  if (hasTail) _currentTail = tail;
  if (!tail) return;
  tail->SetActive(true);
  tail->SetLocalPosition(PlaceOfTail(descriptor.Tail, descriptor.Offset));
  // Angle 0 gives -30 degrees, and 1 gives 30.
  tail->SetLocalRotation(Engine::Quaternion::FromAngles({0, 0, (descriptor.Angle - 0.5f) * _bend}));
}

// With a growing offset the tail moves around the balloon counterclockwise.
Engine::Vector3 TutorialBalloonView::PlaceOfTail(ETutorialArrowBehaviour edge, float offset) const {
  const auto between = [](const auto& from, const auto& to, float part) {
    const Engine::Vector3 start = from->LocalPosition();
    // A part outside 0 to 1 is cut, so the tail can't leave its edge.
    return start + (to->LocalPosition() - start) * std::clamp(part, 0.0f, 1.0f);
  };
  switch (edge) {
    case ETutorialArrowBehaviour::Bottom:
      return between(_bottomLeftAnchor, _bottomRightAnchor, offset);
    case ETutorialArrowBehaviour::Top:
      return between(_topLeftAnchor, _topRightAnchor, 1 - offset);
    case ETutorialArrowBehaviour::Left:
      return between(_topLeftAnchor, _bottomLeftAnchor, offset);
    case ETutorialArrowBehaviour::Right:
      // The anchors are given from top to bottom, but the tail has to climb here: an offset of
      // 0.25 becomes 0.75, near the lower end.
      return between(_topRightAnchor, _bottomRightAnchor, 1 - offset);
    default:
      return {};
  }
}

// ---- The balloon's position

namespace {
struct Anchors {
  Engine::Vector2 Min, Max;
};
constexpr Anchors _anchors[] = {
    // the index is a value of EAnchorPresets
    {{0, 1}, {0, 1}},
    {{0.5f, 1}, {0.5f, 1}},
    {{1, 1}, {1, 1}},
    {{0, 0.5f}, {0, 0.5f}},
    {{0.5f, 0.5f}, {0.5f, 0.5f}},
    {{1, 0.5f}, {1, 0.5f}},
    {{0, 0}, {0, 0}},
    {{0.5f, 0}, {0.5f, 0}},
    {{1, 0}, {1, 0}},
    {},  // BottomStretch: the anchors aren't changed
    {{0, 0}, {0, 1}},
    {{1, 0}, {1, 1}},
    {{0.5f, 0}, {0.5f, 1}},
    {{0, 1}, {1, 1}},
    {{0, 0.5f}, {1, 0.5f}},
    {{0, 0}, {1, 0}},
    {{0, 0}, {1, 1}},
};
}  // namespace

void TutorialBalloonView::SetAnchor(Engine::UiRect& rect, EAnchorPresets preset, float x, float y) {
  // The position is set even if the preset leaves the anchors as they are.
  rect.AnchoredPosition = {x, y};
  if (preset == EAnchorPresets::BottomStretch || size_t(preset) >= std::size(_anchors)) return;
  rect.AnchorMin = _anchors[size_t(preset)].Min;
  rect.AnchorMax = _anchors[size_t(preset)].Max;
}

void TutorialBalloonView::SetPivot(Engine::UiRect& rect, EPivotPresets preset) {
  // For example, 5 is column 2 in row 1, counted from 0, and gives (1, 0.5). Values outside the
  // presets leave the pivot as it is.
  const auto index = int32_t(preset);
  if (index < 0 || index > int32_t(EPivotPresets::BottomRight)) return;
  // The presets go row by row, beginning at the top left.
  rect.Pivot = {float(index % 3) / 2, 1 - float(index / 3) / 2};
}

}  // namespace Quib
