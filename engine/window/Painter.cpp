#include "engine/window/Painter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/core/Time.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Controls.h"
#include "engine/ui/RichText.h"

namespace Engine {

// ---- What the viewer sees

std::vector<Vector2> Painter::Whole() const { return {{0, 0}, {_size.X, 0}, _size, {0, _size.Y}}; }

Painter::Eye Painter::EyeOf(const Camera* viewer) const {
  if (!viewer) return {Matrix4::Placed({}, {}, {_scale, _scale, 1})};
  const float half = std::tan(viewer->FieldOfView / 2 * std::numbers::pi_v<float> / 180);
  const SceneObject& owner = viewer->Owner();
  return {Matrix4::Placed(owner.Position(), owner.Rotation(), {1, 1, 1}).Inverse(), _size.Y / 2 / half};
}

// Pixels on the screen for each of the texture's.
static float ScaleOf(const Shape& shape, const Texture& texture) {
  if (shape.size() < 4) return 1;
  const auto along = [&](const Corner& a, const Corner& b) {
    const Vector2 drawn{(b.U - a.U) * float(texture.Width), (b.V - a.V) * float(texture.Height)};
    return drawn.Length() > 0.01f ? (Flat(b) - Flat(a)).Length() / drawn.Length() : 0;
  };
  return std::max(along(shape[0], shape[1]), along(shape[1], shape[2]));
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
  _triangles.Begin(size.Y);
  _ink.BeginLook();
  _bodies.clear();
  _viewer = Camera::Main();
  _held.clear();
  for (int32_t pointer : {0, -1}) {
    const auto event = EventSystem::LastEvent(pointer);
    if (event && event->Pressed && Input::IsHeld()) _held.push_back(event->Pressed);
  }
  for (Scene* scene : World::Scenes()) {
    if (!scene->IsLoaded()) continue;
    for (SceneObject* root : scene->Roots()) Visit(*root, {});
  }
  PaintBodies();
  return _triangles.HasChanged();
}

bool Painter::IsHeld(const SceneObject& object) const {
  return std::ranges::any_of(_held, [&](const Ref<SceneObject>& held) { return held.Get() == &object; });
}

void Painter::Visit(SceneObject& object, Place place) {
  if (!object.IsActive()) return;
  const Matrix4 above = place.Sight.ToEye;
  if (place.On || place.In) {
    place.Sight.ToEye = above * Matrix4::Placed(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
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
    } else if (type.IsA(Button::Description)) {
      if (!static_cast<Button*>(&component)->IsInteractable()) place.Shade = {0.55f, 0.58f, 0.68f, 1};
    } else if (type.IsA(Figure::Description)) {
      Enter(static_cast<const Figure&>(component), above, place);
    } else if (type.IsA(Renderer::Description)) {
      AddBody(static_cast<const Renderer&>(component), place);
    }
  });
  if (canvas && !canvas->IsEnabled()) return;  // it hides all below it, too
  if (canvas) Enter(*canvas, place);
  if (place.On && IsHeld(object)) {
    place.Shade = {0.82f, 0.82f, 0.86f, 1};
    place.Sight.ToEye = place.Sight.ToEye * Matrix4::Placed({}, {}, {0.95f, 0.95f, 1});
  }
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

// However it is turned, it shows its face; all that is left of its turn is to which side it looks.
void Painter::Enter(const Figure& figure, const Matrix4& above, Place& place) const {
  if (place.In || (!place.On && !_viewer)) return;
  place.In = &figure;
  const SceneObject& owner = figure.Owner();
  const auto upright = [&](Vector3 at, const Quaternion& turn, Vector3 ahead, Vector3 scale) {
    const bool looksLeft = Dot(ahead, turn * Vector3{1, 0, 0}) < -0.1f;
    return Matrix4::Placed(at, turn, {looksLeft ? -scale.X : scale.X, scale.Y, 1});
  };
  if (place.On) {
    const Vector3 ahead = owner.LocalRotation() * Vector3{0, 0, 1};
    place.Sight.ToEye = above * upright(owner.LocalPosition(), {}, ahead, owner.LocalScale());
  } else {
    const Matrix4 own = owner.LocalToWorld();
    const auto length = [&](size_t column) {
      return Vector3{own.M[column * 4], own.M[column * 4 + 1], own.M[column * 4 + 2]}.Length();
    };
    place.Sight = EyeOf(_viewer.Get());
    place.Sight.ToEye = place.Sight.ToEye * upright(owner.Position(), _viewer->Owner().Rotation(),
                                                    owner.Rotation() * Vector3{0, 0, 1}, {length(0), length(1), 1});
  }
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
  for (Vertex& vertex : mesh.Quads) {
    vertex.Color = vertex.Color * place.Shade;
    vertex.Color.A *= alpha;
  }
  if (label) PaintOutlines(*label, mesh, alpha, place);
  SDL_Texture* main = nullptr;
  for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
    const std::span<const Vertex, 4> corners(&mesh.Quads[quad], 4);
    const Ref<Sprite> picture = label ? label->PictureOf(corners[0].Letter) : nullptr;
    if (corners[0].Letter != 0 && !picture) {
      PaintLetter(corners, place, {});
      continue;
    }
    const Ref<Texture>& texture = picture ? picture->Texture : own;
    Shape shape;
    for (const Vertex& vertex : corners) {
      const Vector4& uv = vertex.Uv[0];
      shape.push_back({place.Sight.ToEye.Point(vertex.Position), vertex.Color, uv.X, 1 - uv.Y});
    }
    Project(shape, place.Sight.Focus);
    // A sliced picture is drawn for the size of its first corner, the others stretch it.
    if (picture || quad == 0) main = texture ? _ink.PictureOf(*texture, ScaleOf(shape, *texture)) : nullptr;
    Add(shape, main, place);
  }
}

// Of all letters before the first of them: a line around each and its shadow, if the font's material has one.
void Painter::PaintOutlines(const Label& label, const VertexList& mesh, float alpha, const Place& place) {
  Ref<Material> look = label.SharedFontMaterial;
  if (!look && label.Font) look = label.Font->Material;
  const float width = look ? look->Get<float>("_OutlineWidth") : 0;
  if (width <= 0) return;
  const auto paint = [&](NameId color, float drop) {
    Outline outline{look->Get<Color>(color), width, drop};
    outline.Color.A *= alpha * label.Color.A;
    for (size_t quad = 0; quad + 4 <= mesh.Quads.size(); quad += 4) {
      const std::span<const Vertex, 4> corners(&mesh.Quads[quad], 4);
      if (corners[0].Letter != 0 && !label.PictureOf(corners[0].Letter)) PaintLetter(corners, place, outline);
    }
  };
  if (const float drop = look->Get<float>("_UnderlayOffsetY"); drop != 0) paint("_UnderlayColor", drop);
  paint("_OutlineColor", 0);
}

// The quad tells the letter's size and where its line runs: a fifth of its height up, so that capitals stand in the middle.
void Painter::PaintLetter(std::span<const Vertex, 4> quad, const Place& place, const Outline& outline) {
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
  pen += up * (0.2f - outline.Drop / 1.2f);  // a line is 1.2 times as high as its letters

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
  const auto widened = int32_t(std::lround(outline.Width * drawn * 64));
  const Ink::Letter& letter = _ink.LetterOf(start.Letter, start.Style, int32_t(drawn), widened);
  if (!letter.Sheet) return;
  Shape shape;
  constexpr Vector2 corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};  // of the letter's picture, downwards
  for (size_t i = 0; i < 4; ++i) {
    const Vector2 at =
        pen + right * (letter.Left + letter.Width * corners[i].X) + above * (letter.Top - letter.Height * corners[i].Y);
    shape.push_back({{at.X, at.Y, 0},
                     outline.Width > 0 ? outline.Color : quad[i].Color,
                     letter.Part.X + letter.Part.Width * corners[i].X,
                     letter.Part.Y + letter.Part.Height * corners[i].Y});
  }
  Add(shape, letter.Sheet, place);
}

// ---- Scenes: pictures and lines as they are; a mesh has no shape here, so it is a box of one unit

void Painter::AddBody(const Renderer& renderer, const Place& place) {
  if (place.On) {
    if (renderer.GetType().IsA(SpriteRenderer::Description)) {
      PaintSprite(static_cast<const SpriteRenderer&>(renderer), place);
    }
    return;
  }
  if (!_viewer) return;
  if (place.In) {
    const float distance = EyeOf(_viewer.Get()).ToEye.Point(place.In->Owner().Position()).Z;
    _bodies.push_back({&renderer, place.Sight.ToEye, 0, distance});
    return;
  }
  Body body{&renderer, EyeOf(_viewer.Get()).ToEye * renderer.Owner().LocalToWorld(), renderer.SortingOrder, 0};
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 at{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
    body.Distance = std::max(body.Distance, body.ToEye.Point(at).Z);
  }
  _bodies.push_back(body);
}

void Painter::PaintBodies() {
  if (_bodies.empty()) return;
  Place place;
  place.Sight = EyeOf(_viewer.Get());
  place.Level = {false, -INFINITY, 0};
  place.Window = Whole();
  std::ranges::stable_sort(_bodies, [](const Body& a, const Body& b) {  // the parts of a figure stay in their order
    return a.Order != b.Order ? a.Order < b.Order : a.Distance > b.Distance;
  });
  for (const Body& body : _bodies) {
    place.Sight.ToEye = body.ToEye;
    const Type& type = body.Of->GetType();
    if (type.IsA(SpriteRenderer::Description)) {
      PaintSprite(static_cast<const SpriteRenderer&>(*body.Of), place);
    } else if (type.IsA(LineRenderer::Description)) {
      PaintLine(static_cast<const LineRenderer&>(*body.Of), place);
    } else if (!type.IsA(TrailRenderer::Description)) {  // nothing remembers where it was
      PaintBox(*body.Of, place);
    }
  }
}

// What effects do to a picture: "_Color" tints it, "_CutAmount" fades it, "_FXColor" lies over it in its own shape.
template <class T>
static T Effect(const Renderer& renderer, NameId name, T none) {
  const auto& materials = renderer.SharedMaterials;
  return !materials.empty() && materials[0] && materials[0]->Has(name) ? materials[0]->Get<T>(name) : none;
}

void Painter::PaintSprite(const SpriteRenderer& renderer, const Place& place) {
  const Sprite* sprite = renderer.Sprite.Get();
  if (!sprite || !sprite->Texture || sprite->PixelsPerUnit <= 0) return;
  const Texture& texture = *sprite->Texture;
  const Vector2 size = Vector2{sprite->Rect.Width, sprite->Rect.Height} * (1 / sprite->PixelsPerUnit);
  const Rect part = sprite->PartOfTexture();
  Color color = renderer.Color * Effect(renderer, "_Color", Color()) * place.Shade;
  color.A *= Effect(renderer, "_CutAmount", 1.0f) * place.Alpha;
  Color cover = Effect(renderer, "_FXColor", Color());
  cover.A *= cover == Color() ? 0 : color.A;  // white is what a shader begins with
  if (color.A <= 0) return;
  const auto corners = [&](float left, float bottom, float share, const Color& tint) {
    Shape shape;
    for (auto [x, y] : {std::pair{0, 1}, {1, 1}, {1, 0}, {0, 0}}) {
      const float u = left + share * float(x);
      const float v = bottom + share * float(y);
      const Vector3 at{(u - sprite->Pivot.X) * size.X, (v - sprite->Pivot.Y) * size.Y, 0};
      shape.push_back({place.Sight.ToEye.Point(at), tint, part.X + part.Width * u, 1 - part.Y - part.Height * v});
    }
    return shape;
  };
  Shape whole = corners(0, 0, 1, color);
  const float depth = whole[3].At.Z;
  const bool isLevel = std::abs(whole[2].At.Z - depth) <= 0.01f * std::abs(depth);
  const bool isUpright = std::abs(whole[0].At.Z - depth) <= 0.01f * std::abs(depth);
  if (isLevel && !isUpright) return PaintFloor(whole, texture, place);
  Project(whole, place.Sight.Focus);
  if (whole.size() < 3) return;
  float scale = ScaleOf(whole, texture);
  if (!place.On) scale = std::exp2(std::ceil(std::log2(scale) * 4) / 4);  // a moving camera has few sizes drawn
  const int32_t cells = isLevel ? 1 : 12;                                 // triangles know no perspective
  for (const bool isCover : {false, true}) {
    if (isCover && cover.A <= 0) continue;
    SDL_Texture* picture = _ink.PictureOf(texture, scale, isCover);
    for (int32_t i = 0; i < cells * cells; ++i) {
      const float share = 1 / float(cells);
      Shape cell = corners(share * float(i % cells), share * float(i / cells), share, isCover ? cover : color);
      Project(cell, place.Sight.Focus);
      Add(cell, picture, place);
    }
  }
}

// A picture that lies on the ground, its lower edge along the screen's. A software renderer leaves holes in triangles with
// a texture, so it is drawn line by line, each a rectangle.
void Painter::PaintFloor(const Shape& corners, const Texture& texture, const Place& place) {
  constexpr float nearest = 0.5f;
  constexpr float step = 2;
  const float focus = place.Sight.Focus;
  const Vector3 start = corners[3].At;
  const Vector3 along = corners[0].At - start;
  if (along.Z <= 0) return;
  const auto heightOf = [&](float share) { return focus * (start.Y + along.Y * share) / (start.Z + along.Z * share); };
  const auto shareAt = [&](float y) { return (focus * start.Y - y * start.Z) / (y * along.Z - focus * along.Y); };
  const float low = std::max(heightOf(std::max((nearest - start.Z) / along.Z, 0.0f)), -_size.Y / 2);
  const float high = std::min(heightOf(1), _size.Y / 2);
  SDL_Texture* picture = _ink.PictureOf(texture, _size.X / 1000);
  for (float y = low; y < high; y += step) {
    const float end = std::min(y + step, high);
    const float middle = shareAt((y + end) / 2);
    Shape line{corners[0], corners[1], corners[2], corners[3]};
    for (size_t i = 0; i < 4; ++i) {
      const bool isLeft = i == 0 || i == 3;
      const Corner across = Between(corners[isLeft ? 3 : 2], corners[isLeft ? 0 : 1], middle);
      const float edge = i < 2 ? end : y;
      line[i].At = {_size.X / 2 + across.At.X * focus / across.At.Z, _size.Y / 2 + edge, 0};
      line[i].V = Between(corners[3], corners[0], shareAt(edge)).V;
    }
    Add(line, picture, place);
  }
}

void Painter::PaintLine(const LineRenderer& line, const Place& place) {
  for (size_t i = 1; i < line.Points.size(); ++i) {
    const Vector3 from = place.Sight.ToEye.Point(line.Points[i - 1]);
    const Vector3 to = place.Sight.ToEye.Point(line.Points[i]);
    const Vector2 along = Flat(to) - Flat(from);
    if (along.Length() == 0) continue;
    const Vector2 across = Vector2{-along.Y, along.X} * (line.Width / 2 / along.Length());
    const Vector3 side{across.X, across.Y, 0};
    const auto color = [&](size_t point) {
      return Lerp(line.StartColor, line.EndColor, float(point) / float(line.Points.size() - 1));
    };
    Shape shape{{from - side, color(i - 1)}, {from + side, color(i - 1)}, {to + side, color(i)}, {to - side, color(i)}};
    Project(shape, place.Sight.Focus);
    Add(shape, nullptr, place);
  }
}

void Painter::PaintBox(const Renderer& box, const Place& place) {
  const auto& materials = box.SharedMaterials;
  const Color color = !materials.empty() && materials[0] ? materials[0]->Get<Color>("_Color") : Color();
  const Vector3 middle = place.Sight.ToEye.Point({});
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
      shape.push_back({place.Sight.ToEye.Point({at[0], at[1], at[2]}),
                       {color.R * shade, color.G * shade, color.B * shade, color.A}});
      center += shape.back().At / 4;
    }
    const Vector3 normal = Cross(shape[1].At - shape[0].At, shape[2].At - shape[0].At);
    if (Dot(normal, center - middle) * Dot(normal, center) >= 0) continue;  // turned away
    Project(shape, place.Sight.Focus);
    Add(shape, nullptr, place);
  }
}

}  // namespace Engine
