#include "engine/window/Painter.h"

#include <algorithm>

#include "engine/render/DrawOrder.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Controls.h"

namespace Engine {

// Returns the object that is shown as pressed: for a slider its handle, for a dragged object nothing.
static Ref<SceneObject> HeldBy(int32_t pointer) {
  const auto event = EventSystem::LastEvent(pointer);
  if (!event || !event->Pressed || !Input::IsHeld()) return {};
  if (const auto slider = event->Pressed->Find<Slider>()) return slider->Handle ? &slider->Handle->Owner() : nullptr;
  return event->IsDragging ? nullptr : event->Pressed;
}

bool Painter::Update(Vector2 size, float scale) {
  _size = size;
  _scale = scale;
  _triangles.Begin(size.Y);
  _textures.BeginFrame();
  _sceneItems.clear();
  _canvasItems.clear();
  _cameras.clear();
  _held = {HeldBy(0), HeldBy(-1)};
  VisibleObjectWalk<Node, Painter>{*this};
  PaintSceneItems();
  return _triangles.HasChanged();
}

// ---- Functions called by VisibleObjectWalk

static Matrix4 PlaceOf(const SceneObject& object) {
  return Matrix4::Placed(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
}

// Turns a figure to the viewer. Its own rotation only determines whether it looks to the left or to the right.
static Matrix4 Facing(const Quaternion& viewer, Vector3 at, const Quaternion& turn, Vector3 scale) {
  const bool looksLeft = Dot(turn * Vector3{0, 0, 1}, viewer * Vector3{1, 0, 0}) < -0.1f;
  return Matrix4::Placed(at, viewer, {looksLeft ? -scale.X : scale.X, scale.Y, 1});
}

static bool IsUsable(const Control& control) {
  const bool isBar = control.GetType().IsA(Slider::OwnType) && !static_cast<const Slider&>(control).Handle;
  return isBar || control.IsInteractable();
}

// Returns the rectangle's outline in pixels, counter-clockwise; empty if it isn't visible.
static std::vector<Vector2> OutlineOf(const UiRect& rect, const Projection& sight) {
  Shape shape;
  const Rect local = rect.Local();
  if (local.Width > 0 && local.Height > 0) {
    for (Vector3 corner : rect.Corners()) shape.push_back({sight.ToEye.Point(corner)});
  }
  sight.Project(shape);
  std::vector<Vector2> outline;
  for (const Corner& corner : shape) outline.push_back(Flat(corner.At));
  const float area = AreaOf(outline);
  if (area < 0) std::ranges::reverse(outline);
  if (area == 0) outline.clear();
  return outline;
}

void Painter::Read(Component& component, Node& node) {
  const Type& type = component.GetType();
  if (type.IsA(Figure::OwnType)) {
    if (!node.In) node.In = static_cast<Figure*>(&component);
  } else if (type.IsA(Camera::OwnType)) {
    _cameras.push_back(static_cast<Camera*>(&component));
  } else if (type.IsA(Control::OwnType)) {
    if (!IsUsable(static_cast<Control&>(component))) node.Shade = {0.55f, 0.58f, 0.68f, 1};
  }
}

// Outside canvases and figures, objects keep their world position, since each camera sees them differently.
void Painter::Enter(const SceneObject& object, Node& node) {
  const bool isFigure = node.In && &node.In->Owner() == &object;
  if (node.On && isFigure) {
    node.Sight = node.Sight.Into(Facing({}, object.LocalPosition(), object.LocalRotation(), object.LocalScale()));
  } else if (node.On || (node.In && !isFigure)) {
    node.Sight = node.Sight.Into(PlaceOf(object));
  }
}

void Painter::EnterCanvas(Canvas& canvas, Node& node) const {
  const Ref<Camera> viewer = canvas.Viewer();
  const Projection eye =
      viewer ? Projection::Of(*viewer, _size) : Projection{Matrix4::Placed({}, {}, {_scale, _scale, 1}), _size};
  node.Sight = eye.Into(canvas.Owner().LocalToWorld());
  if (!viewer || canvas.Mode != CanvasMode::World || canvas.SortingOrder >= 0) return;
  node.WorldCamera = viewer.Get();
  node.Distance = eye.ToEye.Point((node.In ? node.In->Owner() : canvas.Owner()).Position()).Z;
}

void Painter::Visit(const VisibleObject& seen, Node& node) {
  if (seen.Group) node.Alpha *= seen.Group->Alpha;
  if (node.On && seen.Rect && IsHeld(*seen.Rect, node)) {
    constexpr float share = 0.95f;
    const Rect local = seen.Rect->Local();
    const Vector3 middle{local.X + local.Width / 2, local.Y + local.Height / 2, 0};
    node.Sight = node.Sight.Into(Matrix4::Placed(middle * (1 - share), {}, {share, share, 1}));
    node.Shade = {0.82f, 0.82f, 0.86f, 1};
  }
  if (node.WorldCamera) {
    if (!seen.Renderers.empty() || !seen.Graphics.empty()) _canvasItems.push_back({seen, node});
  } else if (node.On) {
    Paint(seen, node);
  } else {
    for (const Renderer* renderer : seen.Renderers) {
      _sceneItems.push_back({renderer, node.In, node.In ? node.Sight.ToEye : seen.Object->LocalToWorld()});
    }
  }
}

void Painter::Paint(const VisibleObject& seen, const PaintState& place) {
  for (const Renderer* renderer : seen.Renderers) {
    if (renderer->GetType().IsA(SpriteRenderer::OwnType)) _scenePainter.Paint(*renderer, place);
  }
  if (!seen.Rect) return;
  for (Graphic* graphic : seen.Graphics) _graphicPainter.Paint(*graphic, place);
}

void Painter::Clip(const VisibleObject& seen, Node& node) { CutTo(OutlineOf(*seen.Rect, node.Sight), node.Window); }

bool Painter::IsHeld(const UiRect& rect, const Node& node) const {
  if (std::ranges::none_of(_held, [&](const Ref<SceneObject>& held) { return held.Get() == &rect.Owner(); }))
    return false;
  // A larger one is the background behind a popup, which isn't shown as pressed.
  return AreaOf(OutlineOf(rect, node.Sight)) < _size.X * _size.Y / 2;
}

// ---- The scene

Painter::VisibleItem Painter::Visit(const SceneItem& body, const Camera& camera, const Projection& eye) {
  if (body.In) {
    const SceneObject& figure = body.In->Owner();
    const Matrix4 world = figure.LocalToWorld();
    const auto length = [&](size_t column) {
      return Vector3{world.M[column * 4], world.M[column * 4 + 1], world.M[column * 4 + 2]}.Length();
    };
    const Matrix4 facing =
        Facing(camera.Owner().Rotation(), figure.Position(), figure.Rotation(), {length(0), length(1), 1});
    return {body.Of, &camera, eye.Into(facing).Into(body.Within), eye.ToEye.Point(figure.Position()).Z};
  }
  VisibleItem seen{body.Of, &camera, eye.Into(body.Within), 0};
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 at{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
    seen.Distance = std::max(seen.Distance, seen.Sight.ToEye.Point(at).Z);
  }
  return seen;
}

// Returns a tint for the whole scene. A shader would look up each colour in these tables; this renderer applies to all
// colours what the tables do to white.
Color Painter::SceneTint() {
  const Properties& seen = Properties::Global();
  const auto white = [&](const char* name) {
    const auto* table = seen.Get<Any>(name).As<Texture>();  // null if it was destroyed with its battle
    return table ? _textures.WhiteIn(*table) : Color();
  };
  return Lerp(white("_LUTA"), white("_LUTB"), seen.Get<float>("_LUTAtoB"));
}

void Painter::PaintSceneItems() {
  if (_sceneItems.empty() && _canvasItems.empty()) return;
  std::vector<VisibleItem> seen;
  for (const Camera* camera : _cameras) {
    const Projection eye = Projection::Of(*camera, _size);
    for (const SceneItem& body : _sceneItems) {
      if (camera->LayerMask.Has(body.Of->Owner().Layer)) seen.push_back(Visit(body, *camera, eye));
    }
  }
  for (const CanvasItem& one : _canvasItems) seen.push_back({nullptr, one.At.WorldCamera, {}, one.At.Distance, &one});
  std::ranges::stable_sort(seen, std::less(), [](const VisibleItem& one) {  // stable: figure parts keep their order
    return std::tuple(one.By->Depth, one.Of ? one.Of->SortingOrder : 0, -one.Distance);
  });
  PaintState place;
  place.Window = Whole();
  place.Shade = SceneTint();
  for (const VisibleItem& one : seen) {
    place.Level = OrderBefore(*one.By, OrderOfScene);
    if (one.OnCanvas) {
      PaintState canvas = one.OnCanvas->At;
      canvas.Level = place.Level;
      Paint(one.OnCanvas->Of, canvas);
    } else {
      place.Sight = one.Sight;
      _scenePainter.Paint(*one.Of, place);
    }
  }
}

}  // namespace Engine
