#include "engine/window/PaintState.h"

#include "engine/render/DrawOrder.h"
#include "engine/render/Texture.h"

namespace Engine {

Projection Projection::Of(const Camera& camera, Vector2 screen) {
  const SceneObject& owner = camera.Owner();
  const Matrix4 turned = Matrix4::Placed({}, {}, {camera.IsMirrored ? -1.0f : 1.0f, 1, 1});
  return {turned * Matrix4::Placed(owner.Position(), owner.Rotation(), {1, 1, 1}).Inverse(), screen,
          screen.Y / 2 / camera.HalfHeight()};
}

void Projection::Project(Shape& shape) const {
  if (Focus == 0) return;
  Cut(shape, [](const Corner& corner) { return corner.At.Z - NearestSeen; });
  for (Corner& corner : shape) {
    const float scale = Focus / corner.At.Z;
    corner.At = {Screen.X / 2 + corner.At.X * scale, Screen.Y / 2 + corner.At.Y * scale, corner.At.Z};
  }
}

float ScaleOf(const Shape& shape, const Texture& texture) {
  if (shape.size() < 4) return 1;
  const auto along = [&](const Corner& a, const Corner& b) {
    const Vector2 drawn{(b.U - a.U) * float(texture.Width), (b.V - a.V) * float(texture.Height)};
    return drawn.Length() > 0.01f ? (Flat(b) - Flat(a)).Length() / drawn.Length() : 0;
  };
  return std::max(along(shape[0], shape[1]), along(shape[1], shape[2]));
}

}  // namespace Engine
