#include "engine/window/GraphicPainter.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/RichText.h"

namespace Engine {

VertexList GraphicPainter::MeshOf(Graphic& graphic) {
  if (!_failed.contains(graphic)) {
    try {
      return graphic.Mesh();
    } catch (...) {
      FrameClock::LogFailure("An effect on " + graphic.Owner().Name + " failed; it is drawn without");
      _failed.insert(graphic);
    }
  }
  VertexList mesh;
  graphic.BuildMesh(mesh);
  return mesh;
}

// True if any part of a sliced picture is tilted in perspective. Then no part is aligned to whole pixels, since that
// would open gaps.
static bool IsTilted(const VertexList& mesh, const PaintState& state) {
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    Shape shape;
    for (size_t i = quad; i < quad + 4; ++i) shape.push_back({state.Projection.ToEye.Point(mesh.Quads[i].Position)});
    state.Projection.Project(shape);
    if (!Triangles::IsUpright(shape)) return true;
  }
  return false;
}

void GraphicPainter::Paint(Graphic& graphic, const PaintState& state) {
  const Rect local = graphic.GetRect().Local();
  const float alpha = state.Alpha * graphic.Alpha;
  if (local.Width < 0 || local.Height < 0 || alpha <= 0 || state.Window.empty()) return;
  const auto* label = graphic.GetType().IsA(Label::OwnType) ? static_cast<Label*>(&graphic) : nullptr;
  const Ref<Texture> own = graphic.MainTexture();
  VertexList mesh = MeshOf(graphic);
  for (Vertex& vertex : mesh.Quads) {
    vertex.Color = vertex.Color * state.Shade;
    vertex.Color.A *= alpha;
  }
  if (label) PaintOutlines(*label, mesh, alpha, state);
  SDL_Texture* main = nullptr;
  const bool isTilted = !label && mesh.Quads.size() > 4 && IsTilted(mesh, state);
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const Quad corners(&mesh.Quads[quad], 4);
    const Ref<Sprite> picture = label ? label->PictureOf(corners[0].Letter) : nullptr;
    if (corners[0].Letter != 0 && !picture) {
      PaintLetter(corners, state, {});
      continue;
    }
    const Ref<Texture>& texture = picture ? picture->Texture : own;
    Shape shape;
    for (const Vertex& vertex : corners) {
      const Vector4& uv = vertex.Uv[0];
      shape.push_back({state.Projection.ToEye.Point(vertex.Position), vertex.Color, uv.X, 1 - uv.Y});
    }
    state.Projection.Project(shape);
    // The size of the first quad determines the resolution of a sliced picture; the other quads are scaled.
    if (picture || quad == 0) main = texture ? _textures.PictureOf(*texture, ScaleOf(shape, *texture)) : nullptr;
    _triangles.Add(shape, main, state.Window, state.Level, isTilted);
  }
}

// Paints the outlines and shadows of all characters, before the characters themselves, if the font's material has them.
void GraphicPainter::PaintOutlines(const Label& label, const VertexList& mesh, float alpha, const PaintState& state) {
  Ref<Material> material = label.SharedFontMaterial;
  if (!material && label.Font) material = label.Font->Material;
  const float width = material ? material->Get<float>("_OutlineWidth") : 0;
  if (width <= 0) return;
  const auto paint = [&](NameId color, float drop) {
    Outline outline{material->Get<Color>(color), width, drop};
    outline.Color.A *= alpha * label.Color.A;
    for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
      const Quad corners(&mesh.Quads[quad], 4);
      if (corners[0].Letter != 0 && !label.PictureOf(corners[0].Letter)) PaintLetter(corners, state, outline);
    }
  };
  if (const float drop = material->Get<float>("_UnderlayOffsetY"); drop != 0) paint("_UnderlayColor", drop);
  paint("_OutlineColor", 0);
}

// The quad gives the character's size and its baseline, which is at a fifth of the height, so that capitals are centred
// vertically.
void GraphicPainter::PaintLetter(Quad quad, const PaintState& state, const Outline& outline) {
  const Vertex& start = quad[3];
  Shape frame;
  for (const Vertex* vertex : {&start, &quad[2], &quad[0]})
    frame.push_back({state.Projection.ToEye.Point(vertex->Position)});
  state.Projection.Project(frame);
  const float width = RichText::Letter{start.Letter}.Width(1);
  if (frame.size() != 3 || width == 0) return;
  Vector2 pen = Flat(frame[0].At);
  const Vector2 across = Flat(frame[1].At) - pen;
  const Vector2 up = Flat(frame[2].At) - pen;
  pen += up * (0.2f - outline.Drop / 1.2f);  // a line is 1.2 times as high as the font size

  constexpr float largest = 200;  // larger characters are scaled up
  const float size = across.Length() / width;
  const float drawn = std::clamp(std::round(size), 1.0f, largest);
  const float wide = (quad[2].Position - start.Position).Length();
  const float high = (quad[0].Position - start.Position).Length();
  if (!(size > 0.5f) || up.Length() == 0 || wide == 0) return;
  Vector2 right = across * (size / drawn / across.Length());  // per pixel of the rendered character
  Vector2 above = up * (size / drawn / across.Length() * wide / high);
  const bool isUpright = (right - Vector2{1, 0}).Length() < 0.1f && (above - Vector2{0, 1}).Length() < 0.1f;
  if (isUpright) {  // aligned to whole pixels
    pen = {std::round(pen.X), std::round(pen.Y)};
    right = {1, 0};
    above = {0, 1};
  }
  const auto widened = int32_t(std::lround(outline.Width * drawn * 64));
  const TextureCache::Letter& letter = _textures.LetterOf(start.Letter, start.Style, int32_t(drawn), widened);
  if (!letter.Sheet) return;
  Shape shape;
  constexpr Vector2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};  // of the character's picture, from top to bottom
  for (size_t i = 0; i < 4; ++i) {
    const Vector2 at =
        pen + right * (letter.Left + letter.Width * corners[i].X) + above * (letter.Top - letter.Height * corners[i].Y);
    shape.push_back({{at.X, at.Y, 0},
                     outline.Width > 0 ? outline.Color : quad[i].Color,
                     letter.Part.X + letter.Part.Width * corners[i].X,
                     letter.Part.Y + letter.Part.Height * corners[i].Y});
  }
  _triangles.Add(shape, letter.Sheet, state.Window, state.Level);
}

}  // namespace Engine
