#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// By what an object may be seen: all of it but the canvas and the rectangle is enabled.
struct Sighted {
  SceneObject* Object = nullptr;
  UiRect* Rect = nullptr;
  Engine::Canvas* Canvas = nullptr;
  const Engine::Mask* Mask = nullptr;
  const CanvasGroup* Group = nullptr;
  std::vector<Graphic*> Graphics;
  std::vector<const Renderer*> Renderers;
};

// The one walk that tells what can be seen, for whoever paints it and whoever asks what lies under a finger. Objects
// come in the order in which they are painted; of what is drawn on canvases of a greater Level, all lies above the
// rest.
//
// Way is what the visitor takes along to all below an object. It has the members `On`, the nearest canvas, and `Level`.
// The visitor answers, in this order:
//   Read(component, way)   an enabled one that the walk itself has no use for
//   Enter(object, way)     from here on places are in the object's own space
//   Face(canvas, way)      a topmost one: how it is looked at
//   Uncover(way)           what is drawn by itself isn't cut off by what it hangs below
//   See(sighted, way)
//   Cut(sighted, way)      its mask cuts off what is below it, but not itself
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
    if (canvas && !(way.On ? canvas->IsEnabled() : canvas->IsSeen())) return;  // nor is what is below it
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
      canvas.GetRect().Size();  // fits the canvas to the screen as it is now
      _visitor.Face(canvas, way);
    }
    if (!way.On || canvas.OverrideSorting) {
      way.Level = canvas.DrawOrder();
      _visitor.Uncover(way);
    }
    way.On = &canvas;
  }

  Visitor& _visitor;
  Sighted _sighted;  // of the object at which the walk is: kept, since thousands are looked at in each frame
};

}  // namespace Engine
