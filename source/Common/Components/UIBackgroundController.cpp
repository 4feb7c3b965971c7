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
  _alphaTrans = Engine::SmoothDamp(_alphaTrans, _nextAlphaValue, _velocityReference, _fadeTime, Engine::Time::Delta());
  _image->OwnMaterial()->Set(_alpha, _alphaTrans);
}

void UIBackgroundController::UpdateBackground() {
  SetBackgroundEnabled(true);
  _nextAlphaValue = 1;
  _alphaTrans += _start;  // so that it doesn't end at once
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

static Engine::Vertex Middle(const Engine::Vertex& upper, const Engine::Vertex& lower) {
  Engine::Vertex middle = upper;
  middle.Position = (upper.Position + lower.Position) * 0.5f;
  middle.Uv[0] = (upper.Uv[0] + lower.Uv[0]) * 0.5f;
  return middle;
}

void UIBackgroundController::Modify(Engine::VertexList& mesh) {
  if (!Picture() || !_image->Material) return;
  const Engine::Material& material = *_image->Material;
  const auto painted = [&](Engine::Vertex corner, Engine::NameId color) {
    corner.Color = corner.Color * material.Get<Engine::Color>(color);
    corner.Color.A *= material.Get<float>(_alpha);
    return corner;
  };
  std::vector<Engine::Vertex> halves;
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const auto* corner = &mesh.Quads[quad];
    const auto left = painted(Middle(corner[0], corner[3]), _center);
    const auto right = painted(Middle(corner[1], corner[2]), _center);
    halves.insert(halves.end(), {painted(corner[0], _top), painted(corner[1], _top), right, left});
    halves.insert(halves.end(), {left, right, painted(corner[2], _bottom), painted(corner[3], _bottom)});
  }
  mesh.Quads = std::move(halves);
}

}  // namespace Quib
