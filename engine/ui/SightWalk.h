#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// The visible parts of one object. All except canvas and rectangle are enabled.
struct Sighted {
  SceneObject* Object = nullptr;
  UiRect* Rect = nullptr;
  Engine::Canvas* Canvas = nullptr;
  const Engine::Mask* Mask = nullptr;
  const CanvasGroup* Group = nullptr;
  std::vector<Graphic*> Graphics;
  std::vector<const Renderer*> Renderers;
};

// Visits everything that can be seen. Both painting and hit tests use it, so they always agree. Objects are visited in
// painting order; those on canvases of a greater Level are on top of all others.
//
// Way holds the visitor's state, which each object passes on to its children. It has the members `On`, the nearest
// canvas, and `Level`. The visitor implements these functions, called in this order:
//   Read(component, way)   an enabled component that SightWalk itself doesn't use
//   Enter(object, way)     from here on, positions are in the object's own space
//   Face(canvas, way)      a top-level canvas: how it is viewed
//   Uncover(way)           a canvas with its own order isn't clipped by the masks above it
//   See(sighted, way)
//   Cut(sighted, way)      the object's mask clips its children, but not the object itself
template <class Way, class Visitor>
class SightWalk {
 public:
  explicit SightWalk(Visitor& visitor) : _visitor(visitor) {
    for (Scene* scene : World::Scenes()) {
      if (!scene->IsLoaded()) continue;
      for (SceneObject* root : scene->Roots()) Visit(*root, {});
    }
  }

 private:
  void Visit(SceneObject& object, const Way& above) {
    if (!object.IsActive()) return;
    Way way = above;
    Read(object, way);
    Canvas* canvas = _sighted.Canvas;
    if (canvas && !(way.On ? canvas->IsEnabled() : canvas->IsSeen())) return;  // its children are invisible, too
    _visitor.Enter(object, way);
    if (canvas) Enter(*canvas, way);
    _visitor.See(_sighted, way);
    if (way.On && _sighted.Rect && _sighted.Mask) _visitor.Cut(_sighted, way);
    object.ReadChildren([&](SceneObject& child) { Visit(child, way); });
  }

  void Read(SceneObject& object, Way& way) {
    _sighted.Object = &object;
    _sighted.Rect = nullptr;
    _sighted.Canvas = nullptr;
    _sighted.Mask = nullptr;
    _sighted.Group = nullptr;
    _sighted.Graphics.clear();
    _sighted.Renderers.clear();
    object.ReadComponents([&](Component& component) {
      const Type& type = component.GetType();
      if (type.IsA(UiRect::OwnType)) {
        _sighted.Rect = static_cast<UiRect*>(&component);
      } else if (type.IsA(Canvas::OwnType)) {
        _sighted.Canvas = static_cast<Canvas*>(&component);
      } else if (component.IsEnabled()) {
        const bool isKnown = type.IsA(UiComponent::OwnType) ? ReadUi(component, type) : ReadBody(component, type);
        if (!isKnown) _visitor.Read(component, way);
      }
    });
  }

  bool ReadUi(Component& component, const Type& type) {
    if (type.IsA(Graphic::OwnType)) {
      _sighted.Graphics.push_back(static_cast<Graphic*>(&component));
    } else if (type.IsA(Mask::OwnType)) {
      _sighted.Mask = static_cast<Mask*>(&component);
    } else if (type.IsA(CanvasGroup::OwnType)) {
      _sighted.Group = static_cast<CanvasGroup*>(&component);
    } else {
      return false;
    }
    return true;
  }

  bool ReadBody(Component& component, const Type& type) {
    if (!type.IsA(Renderer::OwnType)) return false;
    _sighted.Renderers.push_back(static_cast<Renderer*>(&component));
    return true;
  }

  void Enter(Canvas& canvas, Way& way) {
    if (!way.On) {
      canvas.GetRect().Size();  // updates the canvas to the current screen
      _visitor.Face(canvas, way);
    }
    if (!way.On || canvas.OverrideSorting) {
      way.Level = canvas.DrawOrder();
      _visitor.Uncover(way);
    }
    way.On = &canvas;
  }

  Visitor& _visitor;
  Sighted _sighted;  // the current object; a member, since thousands are visited in each frame
};

}  // namespace Engine
