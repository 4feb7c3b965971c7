#include "engine/window/SceneItemPainter.h"

#include <algorithm>
#include <cmath>

namespace Engine {

void SceneItemPainter::Paint(const Renderer& renderer, const PaintState& state) {
  const Type& type = renderer.GetType();
  if (type.IsA(SpriteRenderer::OwnType)) {
    PaintSprite(static_cast<const SpriteRenderer&>(renderer), state);
  } else if (type.IsA(LineRenderer::OwnType)) {
    PaintLine(static_cast<const LineRenderer&>(renderer), state);
  } else if (!type.IsA(TrailRenderer::OwnType)) {  // trails aren't drawn, since past positions aren't stored
    PaintBox(renderer, state);
  }
}

// ---- Pictures

namespace {

// The effects of a sprite's material on its picture.
struct SpriteEffects {
  const Texture* Picture;  // "_MainTex", otherwise the sprite's texture
  Color Tint;              // "_Color", "_TintColor", "_BaseColor"; "_CutAmount" fades it
  // The colour "_FXColor", drawn over the picture in its shape; the further from neutral grey, the stronger.
  Color Cover;

  SpriteEffects(const SpriteRenderer& renderer, const PaintState& state)
      : Picture(renderer.Sprite->Texture.Get()), Tint(renderer.Color * state.Shade), Cover{0, 0, 0, 0} {
    Tint.A *= state.Alpha;
    const auto& materials = renderer.SharedMaterials;
    const Material* material = materials.empty() ? nullptr : materials[0].Get();
    if (!material) return;
    if (const auto picture = material->Get<Ref<Texture>>("_MainTex")) Picture = picture.Get();
    for (const NameId tint : {"_Color", "_TintColor", "_BaseColor"}) {
      if (material->Has(tint)) Tint = Tint * material->Get<Color>(tint);
    }
    if (material->Has("_CutAmount")) Tint.A *= material->Get<float>("_CutAmount");
    if (material->Has("_FXColor")) CoverWith(material->Get<Color>("_FXColor"));
  }

 private:
  void CoverWith(const Color& effect) {
    constexpr float neutral = 0.5f;
    const float red = effect.R - neutral;
    const float green = effect.G - neutral;
    const float blue = effect.B - neutral;
    const float strength = std::max({std::abs(red), std::abs(green), std::abs(blue)}) / neutral;
    if (strength < 0.01f) return;
    Cover = {neutral + red / strength, neutral + green / strength, neutral + blue / strength,
             effect.A * std::min(strength, 1.0f) * Tint.A};
  }
};

}  // namespace

// Returns the part of a picture that begins at `corner`, in camera space: upper left, upper right, lower right, lower
// left.
static Shape PartOf(const Sprite& sprite, const Projection& projection, const Color& color, Vector2 corner = {},
                    float share = 1) {
  const Vector2 size = Vector2{sprite.Rect.Width, sprite.Rect.Height} / sprite.PixelsPerUnit;
  const Rect part = sprite.PartOfTexture();
  Shape shape;
  for (const Vector2 step : {Vector2{0, 1}, Vector2{1, 1}, Vector2{1, 0}, Vector2{0, 0}}) {
    const Vector2 at = corner + step * share;
    const Vector3 point{(at.X - sprite.Pivot.X) * size.X, (at.Y - sprite.Pivot.Y) * size.Y, 0};
    shape.push_back(
        {projection.ToEye.Point(point), color, part.X + part.Width * at.X, 1 - part.Y - part.Height * at.Y});
  }
  return shape;
}

void SceneItemPainter::PaintSprite(const SpriteRenderer& renderer, const PaintState& state) {
  const Sprite* sprite = renderer.Sprite.Get();
  if (!sprite || !sprite->Texture || sprite->PixelsPerUnit <= 0) return;
  const SpriteEffects effects(renderer, state);
  if (effects.Tint.A <= 0) return;
  Shape whole = PartOf(*sprite, state.Projection, effects.Tint);
  const auto isAsFar = [&](size_t corner) {
    return std::abs(whole[corner].At.Z - whole[3].At.Z) <= 0.01f * std::abs(whole[3].At.Z);
  };
  const bool isLevel = isAsFar(2);
  if (isLevel && !isAsFar(0)) return PaintFloor(whole, *effects.Picture, state);

  state.Projection.Project(whole);
  if (whole.size() < 3) return;
  float scale = ScaleOf(whole, *effects.Picture);
  // A camera may move, so a vector drawing that it sees is rendered only for a few sizes.
  if (state.Projection.Focus > 0) scale = std::exp2(std::ceil(std::log2(scale) * 4) / 4);
  // Per side; a tilted picture is divided, since triangles are drawn without perspective.
  const int32_t cells = isLevel ? 1 : 12;
  const auto paint = [&](const Color& color, bool isShape) {
    SDL_Texture* picture = _textures.PictureOf(*effects.Picture, scale, isShape);
    const float share = 1 / float(cells);
    for (int32_t i = 0; i < cells * cells; ++i) {
      Shape cell = PartOf(*sprite, state.Projection, color, Vector2{float(i % cells), float(i / cells)} * share, share);
      state.Projection.Project(cell);
      _triangles.Add(cell, picture, state.Window, state.Level);
    }
  };
  paint(effects.Tint, false);
  if (effects.Cover.A > 0) paint(effects.Cover, true);
}

// Paints a picture that lies on the ground, with its lower edge parallel to the screen's. It is drawn line by line in
// rectangles, since a software renderer leaves gaps between textured triangles.
void SceneItemPainter::PaintFloor(const Shape& corners, const Texture& texture, const PaintState& state) {
  constexpr float nearest = 0.5f;
  constexpr float step = 2;
  const Vector2 screen = state.Projection.Screen;
  const float focus = state.Projection.Focus;
  const Vector3 start = corners[3].At;
  const Vector3 along = corners[0].At - start;
  if (along.Z <= 0) return;
  const auto heightOf = [&](float share) { return focus * (start.Y + along.Y * share) / (start.Z + along.Z * share); };
  const auto shareAt = [&](float y) { return (focus * start.Y - y * start.Z) / (y * along.Z - focus * along.Y); };
  const float low = std::max(heightOf(std::max((nearest - start.Z) / along.Z, 0.0f)), -screen.Y / 2);
  const float high = std::min(heightOf(1), screen.Y / 2);
  SDL_Texture* picture = _textures.PictureOf(texture, screen.X / 1000);
  for (float y = low; y < high; y += step) {
    const float end = std::min(y + step, high);
    const float middle = shareAt((y + end) / 2);
    Shape line = corners;
    for (size_t i = 0; i < 4; ++i) {
      const bool isLeft = i == 0 || i == 3;
      const Corner across = Between(corners[isLeft ? 3 : 2], corners[isLeft ? 0 : 1], middle);
      const float edge = i < 2 ? end : y;
      line[i].At = {screen.X / 2 + across.At.X * focus / across.At.Z, screen.Y / 2 + edge, 0};
      line[i].V = Between(corners[3], corners[0], shareAt(edge)).V;
    }
    _triangles.Add(line, picture, state.Window, state.Level);
  }
}

// ---- Lines and boxes

void SceneItemPainter::PaintLine(const LineRenderer& line, const PaintState& state) {
  for (size_t i = 1; i < line.Points.size(); ++i) {
    const Vector3 from = state.Projection.ToEye.Point(line.Points[i - 1]);
    const Vector3 to = state.Projection.ToEye.Point(line.Points[i]);
    const Vector2 along = Flat(to) - Flat(from);
    if (along.Length() == 0) continue;
    const Vector2 across = Vector2{-along.Y, along.X} * (line.Width / 2 / along.Length());
    const Vector3 side{across.X, across.Y, 0};
    const auto color = [&](size_t point) {
      return Lerp(line.StartColor, line.EndColor, float(point) / float(line.Points.size() - 1));
    };
    Shape shape{{from - side, color(i - 1)}, {from + side, color(i - 1)}, {to + side, color(i)}, {to - side, color(i)}};
    state.Projection.Project(shape);
    _triangles.Add(shape, nullptr, state.Window, state.Level);
  }
}

void SceneItemPainter::PaintBox(const Renderer& box, const PaintState& state) {
  const auto& materials = box.SharedMaterials;
  const Color color = !materials.empty() && materials[0] ? materials[0]->Get<Color>("_Color") : Color();
  const Vector3 middle = state.Projection.ToEye.Point({});
  for (size_t face = 0; face < 6; ++face) {
    constexpr float shades[] = {0.8f, 1, 0.6f};  // left and right, top and bottom, front and back
    constexpr Vector2 corners[] = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
    const float shade = shades[face / 2];
    Shape shape;
    Vector3 center;
    for (Vector2 corner : corners) {
      float at[3];
      at[face / 2] = face % 2 == 0 ? -0.5f : 0.5f;
      at[(face / 2 + 1) % 3] = corner.X;
      at[(face / 2 + 2) % 3] = corner.Y;
      shape.push_back({state.Projection.ToEye.Point({at[0], at[1], at[2]}),
                       {color.R * shade, color.G * shade, color.B * shade, color.A}});
      center += shape.back().At / 4;
    }
    const Vector3 normal = Cross(shape[1].At - shape[0].At, shape[2].At - shape[0].At);
    if (Dot(normal, center - middle) * Dot(normal, center) >= 0) continue;  // faces away from the camera
    state.Projection.Project(shape);
    _triangles.Add(shape, nullptr, state.Window, state.Level);
  }
}

}  // namespace Engine
