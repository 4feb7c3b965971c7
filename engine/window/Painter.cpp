#include "engine/window/Painter.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/scene/Scene.h"
#include "engine/ui/RichText.h"

namespace Engine {

// ---- Shapes

static Vector2 Flat(Vector3 at) { return {at.X, at.Y}; }
static Vector2 Flat(Vector2 at) { return at; }
static Vector2 Between(Vector2 a, Vector2 b, float share) { return a + (b - a) * share; }

// What of a convex shape lies at height 0 or above.
template <class Point, class F>
static void Cut(std::vector<Point>& shape, F height) {
  if (std::ranges::all_of(shape, [&](const Point& point) { return height(point) >= 0; })) return;
  std::vector<Point> left;
  for (size_t i = 0; i < shape.size(); ++i) {
    const Point& from = shape[i];
    const Point& to = shape[(i + 1) % shape.size()];
    const float start = height(from);
    const float end = height(to);
    if (start >= 0) left.push_back(from);
    if ((start >= 0) != (end >= 0)) left.push_back(Between(from, to, start / (start - end)));
  }
  shape = std::move(left);
}

static float Area(Vector2 a, Vector2 b) { return a.X * b.Y - a.Y * b.X; }

// What lies inside a convex window, whose corners turn left.
template <class Point>
static void CutTo(const std::vector<Vector2>& window, std::vector<Point>& shape) {
  if (window.empty()) shape.clear();
  for (size_t i = 0; i < window.size() && !shape.empty(); ++i) {
    const Vector2 from = window[i];
    const Vector2 along = window[(i + 1) % window.size()] - from;
    Cut(shape, [&](const Point& point) { return Area(along, Flat(point) - from); });
  }
}

// ---- What the viewer sees

std::vector<Vector2> Painter::Whole() const { return {{0, 0}, {_size.X, 0}, _size, {0, _size.Y}}; }

Painter::Eye Painter::EyeOf(const Camera* viewer) const {
  if (!viewer) return {Matrix4::Placed({}, {}, {_scale, _scale, 1})};
  const float half = std::tan(viewer->FieldOfView / 2 * std::numbers::pi_v<float> / 180);
  const SceneObject& owner = viewer->Owner();
  return {Matrix4::Placed(owner.Position(), owner.Rotation(), {1, 1, 1}).Inverse(), _size.Y / 2 / half};
}

// From the eye's space to pixels; what lies behind the eye is cut off.
void Painter::Project(Shape& shape, float focus) const {
  if (focus == 0) return;
  constexpr float nearest = 0.01f;
  Cut(shape, [](const Corner& corner) { return corner.At.Z - nearest; });
  for (Corner& corner : shape) {
    const float scale = focus / corner.At.Z;
    corner.At = {_size.X / 2 + corner.At.X * scale, _size.Y / 2 + corner.At.Y * scale, corner.At.Z};
  }
}

// ---- The walk

bool Painter::Look(Vector2 size, float scale) {
  _size = size;
  _scale = scale;
  const auto last = std::exchange(_runs, {});
  _ink.BeginLook();
  _boxes.clear();
  for (Scene* scene : World::Scenes()) {
    if (!scene->IsLoaded()) continue;
    for (SceneObject* root : scene->Roots()) Visit(*root, {});
  }
  PaintBoxes();
  return last != _runs;
}

void Painter::Visit(SceneObject& object, Place place) {
  if (!object.IsActive()) return;
  if (place.On) {
    place.Sight.ToEye =
        place.Sight.ToEye * Matrix4::Placed(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
  }
  const UiRect* rect = nullptr;
  Canvas* canvas = nullptr;
  std::vector<Graphic*> graphics;
  bool isMask = false;
  object.ReadComponents([&](Component& component) {
    const Type& type = component.GetType();
    if (type.IsA(UiRect::Description)) rect = static_cast<UiRect*>(&component);
    if (type.IsA(Canvas::Description)) canvas = static_cast<Canvas*>(&component);
    if (!component.IsEnabled()) return;
    if (type.IsA(Graphic::Description)) {
      graphics.push_back(static_cast<Graphic*>(&component));
    } else if (type.IsA(Mask::Description)) {
      isMask = true;
    } else if (type.IsA(CanvasGroup::Description)) {
      place.Alpha *= static_cast<CanvasGroup*>(&component)->Alpha;
    } else if (type.IsA(Renderer::Description) && !place.On) {
      _boxes.push_back({static_cast<Renderer*>(&component), object.LocalToWorld(), 0});
    }
  });
  if (canvas && !canvas->IsEnabled()) return;  // it hides all below it, too
  if (canvas) Enter(*canvas, place);
  if (place.On && rect) {
    for (Graphic* graphic : graphics) Paint(*graphic, place);
    if (isMask) CutOff(*rect, place);
  }
  object.ReadChildren([&](SceneObject& child) { Visit(child, place); });
}

void Painter::Enter(Canvas& canvas, Place& place) const {
  if (!place.On) {
    canvas.GetRect().Size();  // fits the canvas to the screen as it is now
    const bool isOverlay = std::get<0>(canvas.DrawOrder());
    place.Sight = EyeOf(isOverlay ? nullptr : canvas.Camera ? canvas.Camera.Get() : Camera::Main().Get());
    place.Sight.ToEye = place.Sight.ToEye * canvas.Owner().LocalToWorld();
  }
  if (!place.On || canvas.OverrideSorting) {
    place.Level = canvas.DrawOrder();
    place.Window = Whole();  // drawn by itself, it isn't cut off by what it hangs below
  }
  place.On = &canvas;
}

void Painter::CutOff(const UiRect& rect, Place& place) const {
  Shape shape;
  const Rect local = rect.Local();
  if (local.Width > 0 && local.Height > 0) {
    for (Vector3 corner : rect.Corners()) shape.push_back({place.Sight.ToEye.Point(corner)});
  }
  Project(shape, place.Sight.Focus);
  std::vector<Vector2> mask;
  for (const Corner& corner : shape) mask.push_back(Flat(corner.At));
  float area = 0;
  for (size_t i = 0; i + 2 < mask.size(); ++i) area += Area(mask[i + 1] - mask[0], mask[i + 2] - mask[0]);
  if (area < 0) std::ranges::reverse(mask);
  if (area == 0) mask.clear();
  CutTo(mask, place.Window);
}

// ---- Graphics

VertexList Painter::MeshOf(Graphic& graphic) {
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

void Painter::Paint(Graphic& graphic, const Place& place) {
  const Rect local = graphic.GetRect().Local();
  const float alpha = place.Alpha * graphic.Alpha;
  if (local.Width < 0 || local.Height < 0 || alpha <= 0 || place.Window.empty()) return;
  const auto* label = graphic.GetType().IsA(Label::Description) ? static_cast<Label*>(&graphic) : nullptr;
  const Ref<Texture> own = graphic.MainTexture();
  VertexList mesh = MeshOf(graphic);
  for (Vertex& vertex : mesh.Quads) vertex.Color.A *= alpha;
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const std::span<const Vertex, 4> corners(&mesh.Quads[quad], 4);
    const Ref<Sprite> picture = label ? label->PictureOf(corners[0].Letter) : nullptr;
    if (corners[0].Letter != 0 && !picture) {
      PaintLetter(corners, place);
      continue;
    }
    const Ref<Texture>& texture = picture ? picture->Texture : own;
    Shape shape;
    for (const Vertex& vertex : corners) {
      const Vector4& uv = vertex.Uv[0];
      shape.push_back({place.Sight.ToEye.Point(vertex.Position), vertex.Color, uv.X, 1 - uv.Y});
    }
    Project(shape, place.Sight.Focus);
    Add(shape, texture ? _ink.PictureOf(*texture) : nullptr, place);
  }
}

// The quad tells the letter's size and where its line runs: a quarter of its height up.
void Painter::PaintLetter(std::span<const Vertex, 4> quad, const Place& place) {
  const Vertex& start = quad[3];
  Shape frame;
  for (const Vertex* vertex : {&start, &quad[2], &quad[0]})
    frame.push_back({place.Sight.ToEye.Point(vertex->Position)});
  Project(frame, place.Sight.Focus);
  const float width = RichText::Letter{start.Letter}.Width(1);
  if (frame.size() != 3 || width == 0) return;
  Vector2 pen = Flat(frame[0].At);
  const Vector2 across = Flat(frame[1].At) - pen;
  const Vector2 up = Flat(frame[2].At) - pen;
  pen += up * 0.25f;

  constexpr float largest = 200;  // larger ones are stretched
  const float size = across.Length() / width;
  const float drawn = std::clamp(std::round(size), 1.0f, largest);
  const float wide = (quad[2].Position - start.Position).Length();
  const float high = (quad[0].Position - start.Position).Length();
  if (!(size > 0.5f) || up.Length() == 0 || wide == 0) return;
  Vector2 right = across * (size / drawn / across.Length());  // for each pixel of the drawn letter
  Vector2 above = up * (size / drawn / across.Length() * wide / high);
  const bool isUpright = (right - Vector2{1, 0}).Length() < 0.1f && (above - Vector2{0, 1}).Length() < 0.1f;
  if (isUpright) {  // pixel on pixel
    pen = {std::round(pen.X), std::round(pen.Y)};
    right = {1, 0};
    above = {0, 1};
  }
  const Ink::Letter& letter = _ink.LetterOf(start.Letter, start.Style, int32_t(drawn));
  if (!letter.Sheet) return;
  Shape shape;
  constexpr Vector2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};  // of the letter's picture, downwards
  for (size_t i = 0; i < 4; ++i) {
    const Vector2 at =
        pen + right * (letter.Left + letter.Width * corners[i].X) + above * (letter.Top - letter.Height * corners[i].Y);
    shape.push_back({{at.X, at.Y, 0},
                     quad[i].Color,
                     letter.Part.X + letter.Part.Width * corners[i].X,
                     letter.Part.Y + letter.Part.Height * corners[i].Y});
  }
  Add(shape, letter.Sheet, place);
}

// ---- Scenes: a mesh has no shape here, so each renderer is a box of one unit

void Painter::PaintBoxes() {
  const Ref<Camera> viewer = _boxes.empty() ? nullptr : Camera::Main();
  if (!viewer) return;
  Place ground;
  ground.Sight = EyeOf(viewer.Get());
  ground.Level = {false, -INFINITY, 0};
  ground.Window = Whole();
  for (Box& box : _boxes) {
    box.ToEye = ground.Sight.ToEye * box.ToEye;
    for (int corner = 0; corner < 8; ++corner) {
      const Vector3 at{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
      box.Distance = std::max(box.Distance, box.ToEye.Point(at).Length());
    }
  }
  std::ranges::sort(_boxes, std::ranges::greater(), &Box::Distance);
  for (const Box& box : _boxes) PaintBox(box, ground);
}

void Painter::PaintBox(const Box& box, const Place& ground) {
  const auto& materials = box.Of->SharedMaterials;
  const Color color = !materials.empty() && materials[0] ? materials[0]->Get<Color>("_Color") : Color();
  const Vector3 middle = box.ToEye.Point({});
  for (size_t face = 0; face < 6; ++face) {
    constexpr float shades[] = {0.8f, 1, 0.6f};  // of the sides, above and below, before and behind
    constexpr Vector2 corners[] = {{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
    const float shade = shades[face / 2];
    Shape shape;
    Vector3 center;
    for (Vector2 corner : corners) {
      float at[3];
      at[face / 2] = face % 2 == 0 ? -0.5f : 0.5f;
      at[(face / 2 + 1) % 3] = corner.X;
      at[(face / 2 + 2) % 3] = corner.Y;
      shape.push_back(
          {box.ToEye.Point({at[0], at[1], at[2]}), {color.R * shade, color.G * shade, color.B * shade, color.A}});
      center += shape.back().At / 4;
    }
    const Vector3 normal = Cross(shape[1].At - shape[0].At, shape[2].At - shape[0].At);
    if (Dot(normal, center - middle) * Dot(normal, center) >= 0) continue;  // turned away
    Project(shape, ground.Sight.Focus);
    Add(shape, nullptr, ground);
  }
}

// ---- Triangles

static uint8_t Channel(float value) { return uint8_t(std::lround(std::clamp(value, 0.0f, 1.0f) * 255)); }

bool Painter::IsUpright(const Shape& shape) {
  for (size_t i = 0; i < shape.size(); ++i) {
    const Vector2 edge = Flat(shape[(i + 1) % shape.size()]) - Flat(shape[i]);
    if (std::min(std::abs(edge.X), std::abs(edge.Y)) > 0.01f) return false;
  }
  return true;
}

// Beyond the end of a texture a software renderer reads whatever lies in memory.
void Painter::CutToTexture(Shape& shape) {
  for (float Corner::* at : {&Corner::U, &Corner::V}) {
    Cut(shape, [at](const Corner& corner) { return corner.*at; });
    Cut(shape, [at](const Corner& corner) { return 1 - corner.*at; });
    if (std::ranges::all_of(shape, [at](const Corner& corner) { return corner.*at >= 1; })) shape.clear();
  }
}

void Painter::Add(Shape& shape, SDL_Texture* texture, const Place& place) {
  auto isReal = [](const Corner& c) { return std::isfinite(c.At.X + c.At.Y + c.At.Z + c.U + c.V); };
  if (!std::ranges::all_of(shape, isReal)) return;  // an effect may have divided by zero
  if (texture) CutToTexture(shape);
  CutTo(place.Window, shape);
  if (shape.size() < 3) return;
  if (IsUpright(shape)) {  // pixel on pixel: a software renderer cuts off what is more, so that neighbours would gape
    for (Corner& corner : shape) corner.At = {std::round(corner.At.X), std::round(corner.At.Y), 0};
  }
  if (MakeRectangle(shape, texture)) {
    AddTriangles(shape, texture, place);
  } else {
    AddPieces(shape, texture, place);
  }
}

static Vector2 SizeOf(SDL_Texture* texture) {
  int width = 1;
  int height = 1;
  if (texture) SDL_QueryTexture(texture, nullptr, nullptr, &width, &height);
  return {float(width), float(height)};
}

// Whether the triangles of a rectangle will meet from its upper left to its lower right.
static bool IsFalling(Vector2 diagonal) { return diagonal.X * diagonal.Y < 0; }

// A software renderer copies an upright rectangle as a whole if its triangles meet in that way, its corners agree exactly
// and it shows at least one pixel; with less it would be white.
bool Painter::MakeRectangle(Shape& shape, SDL_Texture* texture) {
  if (shape.size() != 4) return false;
  const bool isUpright = IsUpright(shape);
  if (isUpright && !IsFalling(Flat(shape[0]) - Flat(shape[2]))) std::ranges::rotate(shape, shape.begin() + 1);
  const Corner& start = shape[0];
  const Corner& end = shape[2];
  const Vector2 size = SizeOf(texture);
  bool isWhole = isUpright && start.Color == end.Color;
  if (texture) isWhole &= std::min(std::abs(start.U - end.U) * size.X, std::abs(start.V - end.V) * size.Y) >= 1;
  for (size_t i : {1, 3}) {
    const bool isBelowStart = shape[i].At.X == start.At.X;
    const Corner& column = isBelowStart ? start : end;
    const Corner& row = isBelowStart ? end : start;
    isWhole &= shape[i].Color == start.Color;
    isWhole &= std::max(std::abs(shape[i].U - column.U), std::abs(shape[i].V - row.V)) < 1e-4f;
    if (isWhole) shape[i] = {{column.At.X, row.At.Y, 0}, start.Color, column.U, row.V};
  }
  return isWhole;
}

static float Snapped(float place) {  // so that neighbours share their edge
  const float whole = std::round(place);
  return std::abs(place - whole) < 0.01f ? whole : place;
}

// It works out all else triangle by triangle: area times place in the texture, in 32 bits. Large ones would show whatever
// lies in memory.
void Painter::AddPieces(const Shape& shape, SDL_Texture* texture, const Place& place) {
  constexpr float most = 1 << 23;
  constexpr float step = 30;
  Vector2 low = Flat(shape[0]);
  Vector2 high = low;
  float farthest = 1;
  const Vector2 size = SizeOf(texture);
  for (const Corner& corner : shape) {
    low = {std::min(low.X, corner.At.X), std::min(low.Y, corner.At.Y)};
    high = {std::max(high.X, corner.At.X), std::max(high.Y, corner.At.Y)};
    farthest = std::max({farthest, corner.U * size.X, corner.V * size.Y});
  }
  auto add = [&](Shape& piece) {
    if (piece.size() < 3) return;
    for (Corner& corner : piece) corner.At = {Snapped(corner.At.X), Snapped(corner.At.Y), 0};
    if (piece.size() == 4 && IsFalling(Flat(piece[0]) - Flat(piece[2]))) std::ranges::rotate(piece, piece.begin() + 1);
    AddTriangles(piece, texture, place);
  };
  if ((high.X - low.X) * (high.Y - low.Y) * farthest < most) {
    Shape whole = shape;
    return add(whole);
  }
  for (float x = std::floor(low.X / step) * step; x < high.X; x += step) {
    Shape column = shape;
    Cut(column, [x](const Corner& corner) { return corner.At.X - x; });
    Cut(column, [x](const Corner& corner) { return x + step - corner.At.X; });
    for (float y = std::floor(low.Y / step) * step; y < high.Y; y += step) {
      Shape piece = column;
      Cut(piece, [y](const Corner& corner) { return corner.At.Y - y; });
      Cut(piece, [y](const Corner& corner) { return y + step - corner.At.Y; });
      add(piece);
    }
  }
}

void Painter::AddTriangles(const Shape& shape, SDL_Texture* texture, const Place& place) {
  std::vector<Run>& runs = _runs[place.Level];
  if (runs.empty() || runs.back().Texture != texture) runs.push_back({texture, {}});
  auto add = [&](const Corner& corner) {
    const Color& color = corner.Color;
    // The renderer refuses the whole run for one place outside of its texture.
    runs.back().Points.push_back({{corner.At.X, _size.Y - corner.At.Y},
                                  {Channel(color.R), Channel(color.G), Channel(color.B), Channel(color.A)},
                                  {std::clamp(corner.U, 0.0f, 1.0f), std::clamp(corner.V, 0.0f, 1.0f)}});
  };
  for (size_t i = 1; i + 1 < shape.size(); ++i) {
    add(shape[0]);
    add(shape[i]);
    add(shape[i + 1]);
  }
}

bool Painter::Run::operator==(const Run& other) const {
  return Texture == other.Texture && Points.size() == other.Points.size() &&
         std::memcmp(Points.data(), other.Points.data(), Points.size() * sizeof(SDL_Vertex)) == 0;
}

void Painter::Draw() {
  SDL_SetRenderDrawColor(_renderer, 32, 32, 40, 255);
  SDL_RenderClear(_renderer);
  SDL_SetRenderDrawBlendMode(_renderer, SDL_BLENDMODE_BLEND);  // of areas without a texture
  for (const auto& [order, runs] : _runs) {
    for (const Run& run : runs) {
      SDL_RenderGeometry(_renderer, run.Texture, run.Points.data(), int(run.Points.size()), nullptr, 0);
    }
  }
}

}  // namespace Engine
