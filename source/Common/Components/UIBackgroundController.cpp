/*
 * Fades one background in while its siblings fade out, and draws its gradient as plain rows.
 * `UpdateBackground` activates the object and sets the goal for the alpha, 1 here and 0 for the
 * others. Each frame moves the alpha towards its goal and writes it to the image's own material,
 * until an object that is nearly transparent switches itself off.
 */
#include "source/Common/Components/UIBackgroundController.h"

namespace Quib {

DESCRIBE(UIBackgroundController, Engine::MeshEffect, _image);

static constexpr float _start = 0.05f;    // of a fade
static constexpr float _unseen = 0.02f;   // ends it
static constexpr float _fadeTime = 0.3f;  // seconds
static const Engine::NameId _alpha = "_Alpha", _top = "_Color1", _center = "_Color2", _bottom = "_Color3";

Engine::Ref<Engine::Image> UIBackgroundController::Picture() {
  if (!_image) _image = Owner().Find<Engine::Image>();
  return _image;
}

void UIBackgroundController::HandleCreation() {
  if (Picture()) _image->OwnMaterial()->Set(_alpha, _alphaTrans);
}

void UIBackgroundController::HandleFrame() {
  if (!_image) return;
  if (_alphaTrans <= _unseen) return SetBackgroundEnabled(false);
  // The velocity carries over between frames, so a goal that changes in the middle of a fade turns
  // the alpha round without a jolt.
  _alphaTrans = Engine::SmoothDamp(_alphaTrans, _nextAlphaValue, _velocityReference, _fadeTime, Engine::Time::Delta());
  _image->OwnMaterial()->Set(_alpha, _alphaTrans);
}

void UIBackgroundController::UpdateBackground() {
  SetBackgroundEnabled(true);
  _nextAlphaValue = 1;
  _alphaTrans += _start;  // otherwise it would end at once
  const auto parent = Owner().Parent();
  if (!parent) return;
  for (auto* other : parent->FindAllBelow<UIBackgroundController>(true)) {
    if (other != this) other->_nextAlphaValue = 0;
  }
}

void UIBackgroundController::SetEventBackgroundColor(const BgColorSet& colors) {
  SetBackgroundEnabled(true);
  if (const auto image = Picture()) {
    Engine::Material& material = *image->OwnMaterial();
    material.Set(_top, colors.Top);
    material.Set(_center, colors.Center);
    material.Set(_bottom, colors.Bottom);
  }
  UpdateBackground();
}

// ---- Its colours

// Draws rows of one colour each, because a software renderer copies those, but calculates a gradient for each pixel.
void UIBackgroundController::Modify(Engine::VertexList& mesh) {
  if (!Picture() || !_image->Material) return;
  const Engine::Material& material = *_image->Material;
  const auto top = material.Get<Engine::Color>(_top);
  const auto center = material.Get<Engine::Color>(_center);
  const auto bottom = material.Get<Engine::Color>(_bottom);
  const auto alpha = material.Get<float>(_alpha);
  constexpr int32_t middle = 60;  // the row in the colour of the centre
  constexpr int32_t count = 2 * middle + 1;
  std::vector<Engine::Vertex> rows;
  // Each quad of 4 vertices becomes 121 quads, which makes 484 vertices.
  rows.reserve(mesh.Quads.size() * count);
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const auto* corner = &mesh.Quads[quad];
    for (int32_t row = 0; row < count; ++row) {
      const float place = float(row) / middle;  // 0: at the top, 1: in the centre, 2: at the bottom
      // This needs a `Lerp` that limits its share to 0 to 1. In row 30 the place is 0.5, so the
      // outer share of -0.5 counts as 0 and the colour is halfway from top to centre. In row 90
      // the inner share of 1.5 counts as 1, and the colour is halfway from centre to bottom.
      Engine::Color color = Engine::Lerp(Engine::Lerp(top, center, place), bottom, place - 1);
      color.A *= alpha;
      const auto add = [&](const Engine::Vertex& upper, const Engine::Vertex& lower, int32_t edge) {
        // There is one more edge than there are rows, so this divides by 121: the last row reaches
        // from 120/121 to 1, and neighbours share an edge without a gap.
        const float share = float(edge) / count;
        Engine::Vertex vertex = upper;
        vertex.Position = Engine::Lerp(upper.Position, lower.Position, share);
        vertex.Uv[0] = Engine::Lerp(upper.Uv[0], lower.Uv[0], share);
        vertex.Color = upper.Color * color;
        rows.push_back(vertex);
      };
      add(corner[0], corner[3], row);
      add(corner[1], corner[2], row);
      add(corner[1], corner[2], row + 1);
      add(corner[0], corner[3], row + 1);
    }
  }
  mesh.Quads = std::move(rows);
}

}  // namespace Quib
