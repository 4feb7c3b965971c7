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

// Returns the rectangle's outline in pixels, counter-clockwise; empty if it has no area or is behind the viewer.
static std::vector<Vector2> OutlineOf(const UiRect& rect, const Projection& projection) {
  Shape shape;
  const Rect local = rect.Local();
  if (local.Width > 0 && local.Height > 0) {
    for (Vector3 corner : rect.Corners()) shape.push_back({projection.ToEye.Point(corner)});
  }
  projection.Project(shape);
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
    if (!node.Figure) node.Figure = static_cast<Figure*>(&component);
  } else if (type.IsA(Camera::OwnType)) {
    _cameras.push_back(static_cast<Camera*>(&component));
  } else if (type.IsA(Control::OwnType)) {
    if (!IsUsable(static_cast<Control&>(component))) node.Shade = {0.55f, 0.58f, 0.68f, 1};
  }
}

// Outside canvases and figures, objects keep their world position, since each camera sees them differently.
void Painter::Enter(const SceneObject& object, Node& node) {
  const bool isFigure = node.Figure && &node.Figure->Owner() == &object;
  if (node.Canvas && isFigure) {
    node.Projection =
        node.Projection.Into(Facing({}, object.LocalPosition(), object.LocalRotation(), object.LocalScale()));
  } else if (node.Canvas || (node.Figure && !isFigure)) {
    node.Projection = node.Projection.Into(PlaceOf(object));
  }
}

void Painter::EnterCanvas(Canvas& canvas, Node& node) const {
  const Ref<Camera> viewer = canvas.Viewer();
  const Projection projection =
      viewer ? Projection::Of(*viewer, _size) : Projection{Matrix4::Placed({}, {}, {_scale, _scale, 1}), _size};
  node.Projection = projection.Into(canvas.Owner().LocalToWorld());
  if (!viewer || canvas.Mode != CanvasMode::World || canvas.SortingOrder >= 0) return;
  node.WorldCamera = viewer.Get();
  node.Distance = projection.ToEye.Point((node.Figure ? node.Figure->Owner() : canvas.Owner()).Position()).Z;
}

void Painter::Visit(const VisibleObject& visible, Node& node) {
  if (visible.Group) node.Alpha *= visible.Group->Alpha;
  if (node.Canvas && visible.Rect && IsHeld(*visible.Rect, node)) {
    constexpr float share = 0.95f;
    const Rect local = visible.Rect->Local();
    const Vector3 middle{local.X + local.Width / 2, local.Y + local.Height / 2, 0};
    node.Projection = node.Projection.Into(Matrix4::Placed(middle * (1 - share), {}, {share, share, 1}));
    node.Shade = {0.82f, 0.82f, 0.86f, 1};
  }
  if (node.WorldCamera) {
    if (!visible.Renderers.empty() || !visible.Graphics.empty()) _canvasItems.push_back({visible, node});
  } else if (node.Canvas) {
    Paint(visible, node);
  } else {
    for (const Renderer* renderer : visible.Renderers) {
      _sceneItems.push_back(
          {renderer, node.Figure, node.Figure ? node.Projection.ToEye : visible.Object->LocalToWorld()});
    }
  }
}

void Painter::Paint(const VisibleObject& visible, const PaintState& state) {
  for (const Renderer* renderer : visible.Renderers) {
    if (renderer->GetType().IsA(SpriteRenderer::OwnType)) _scenePainter.Paint(*renderer, state);
  }
  if (!visible.Rect) return;
  for (Graphic* graphic : visible.Graphics) _graphicPainter.Paint(*graphic, state);
}

void Painter::Clip(const VisibleObject& visible, Node& node) {
  CutTo(OutlineOf(*visible.Rect, node.Projection), node.Window);
}

bool Painter::IsHeld(const UiRect& rect, const Node& node) const {
  if (std::ranges::none_of(_held, [&](const Ref<SceneObject>& held) { return held.Get() == &rect.Owner(); }))
    return false;
  // A larger one is the background behind a popup, which isn't shown as pressed.
  return AreaOf(OutlineOf(rect, node.Projection)) < _size.X * _size.Y / 2;
}

// ---- The scene

Painter::VisibleItem Painter::Project(const SceneItem& item, const Camera& camera, const Projection& projection) {
  if (item.Figure) {
    const SceneObject& figure = item.Figure->Owner();
    const Matrix4 world = figure.LocalToWorld();
    const auto length = [&](size_t column) {
      return Vector3{world.M[column * 4], world.M[column * 4 + 1], world.M[column * 4 + 2]}.Length();
    };
    const Matrix4 facing =
        Facing(camera.Owner().Rotation(), figure.Position(), figure.Rotation(), {length(0), length(1), 1});
    return {item.Renderer, &camera, projection.Into(facing).Into(item.Transform),
            projection.ToEye.Point(figure.Position()).Z};
  }
  VisibleItem visible{item.Renderer, &camera, projection.Into(item.Transform), 0};
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 at{corner & 1 ? 0.5f : -0.5f, corner & 2 ? 0.5f : -0.5f, corner & 4 ? 0.5f : -0.5f};
    visible.Distance = std::max(visible.Distance, visible.Projection.ToEye.Point(at).Z);
  }
  return visible;
}

// Returns a tint for the whole scene. A shader would look up each colour in these tables; this renderer applies to all
// colours what the tables do to white.
Color Painter::SceneTint() {
  const Properties& properties = Properties::Global();
  const auto white = [&](const char* name) {
    const auto* table = properties.Get<Any>(name).As<Texture>();  // null if it is unset or destroyed
    return table ? _textures.WhiteIn(*table) : Color();
  };
  return Lerp(white("_LUTA"), white("_LUTB"), properties.Get<float>("_LUTAtoB"));
}

void Painter::PaintSceneItems() {
  if (_sceneItems.empty() && _canvasItems.empty()) return;
  std::vector<VisibleItem> items;
  for (const Camera* camera : _cameras) {
    const Projection projection = Projection::Of(*camera, _size);
    for (const SceneItem& item : _sceneItems) {
      if (camera->LayerMask.Has(item.Renderer->Owner().Layer)) items.push_back(Project(item, *camera, projection));
    }
  }
  for (const CanvasItem& item : _canvasItems) {
    items.push_back({nullptr, item.State.WorldCamera, {}, item.State.Distance, &item});
  }
  std::ranges::stable_sort(items, std::less(), [](const VisibleItem& item) {  // stable: figure parts keep their order
    return std::tuple(item.Camera->Depth, item.Renderer ? item.Renderer->SortingOrder : 0, -item.Distance);
  });
  PaintState state;
  state.Window = Whole();
  state.Shade = SceneTint();
  for (const VisibleItem& item : items) {
    state.Level = OrderBefore(*item.Camera, OrderOfScene);
    if (item.OnCanvas) {
      PaintState canvas = item.OnCanvas->State;
      canvas.Level = state.Level;
      Paint(item.OnCanvas->Object, canvas);
    } else {
      state.Projection = item.Projection;
      _scenePainter.Paint(*item.Renderer, state);
    }
  }
}

}  // namespace Engine
