#pragma once

#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Graphic.h"

namespace Engine {

// The visible parts of one object. All except canvas and rectangle are enabled.
struct VisibleObject {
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
// State is the visitor's state, which each object passes on to its children. It has the members `Canvas`, the nearest
// one, and `Level`. The visitor implements these functions, called in this order:
//   Read(component, state)      an enabled component that VisibleObjectWalk itself doesn't use
//   Enter(object, state)        from here on, positions are in the object's own space
//   EnterCanvas(canvas, state)  a top-level canvas: how it is viewed
//   ResetClip(state)            a canvas with its own order isn't clipped by the masks above it
//   Visit(visible, state)
//   Clip(visible, state)        the object's mask clips its children, but not the object itself
template <class State, class Visitor>
class VisibleObjectWalk {
 public:
  explicit VisibleObjectWalk(Visitor& visitor) : _visitor(visitor) {
    for (Scene* scene : World::Scenes()) {
      if (!scene->IsLoaded()) continue;
      for (SceneObject* root : scene->Roots()) Visit(*root, {});
    }
  }

 private:
  void Visit(SceneObject& object, const State& above) {
    if (!object.IsActive()) return;
    State state = above;
    Read(object, state);
    Canvas* canvas = _visible.Canvas;
    if (canvas && !(state.Canvas ? canvas->IsEnabled() : canvas->IsSeen())) return;  // its children are invisible, too
    _visitor.Enter(object, state);
    if (canvas) Enter(*canvas, state);
    _visitor.Visit(_visible, state);
    if (state.Canvas && _visible.Rect && _visible.Mask) _visitor.Clip(_visible, state);
    object.ReadChildren([&](SceneObject& child) { Visit(child, state); });
  }

  void Read(SceneObject& object, State& state) {
    _visible.Object = &object;
    _visible.Rect = nullptr;
    _visible.Canvas = nullptr;
    _visible.Mask = nullptr;
    _visible.Group = nullptr;
    _visible.Graphics.clear();
    _visible.Renderers.clear();
    object.ReadComponents([&](Component& component) {
      const Type& type = component.GetType();
      if (type.IsA(UiRect::OwnType)) {
        _visible.Rect = static_cast<UiRect*>(&component);
      } else if (type.IsA(Canvas::OwnType)) {
        _visible.Canvas = static_cast<Canvas*>(&component);
      } else if (component.IsEnabled()) {
        const bool isKnown = type.IsA(UiComponent::OwnType) ? ReadUi(component, type) : ReadBody(component, type);
        if (!isKnown) _visitor.Read(component, state);
      }
    });
  }

  bool ReadUi(Component& component, const Type& type) {
    if (type.IsA(Graphic::OwnType)) {
      _visible.Graphics.push_back(static_cast<Graphic*>(&component));
    } else if (type.IsA(Mask::OwnType)) {
      _visible.Mask = static_cast<Mask*>(&component);
    } else if (type.IsA(CanvasGroup::OwnType)) {
      _visible.Group = static_cast<CanvasGroup*>(&component);
    } else {
      return false;
    }
    return true;
  }

  bool ReadBody(Component& component, const Type& type) {
    if (!type.IsA(Renderer::OwnType)) return false;
    _visible.Renderers.push_back(static_cast<Renderer*>(&component));
    return true;
  }

  void Enter(Canvas& canvas, State& state) {
    if (!state.Canvas) {
      canvas.GetRect().Size();  // updates the canvas to the current screen
      _visitor.EnterCanvas(canvas, state);
    }
    if (!state.Canvas || canvas.OverrideSorting) {
      state.Level = canvas.DrawOrder();
      _visitor.ResetClip(state);
    }
    state.Canvas = &canvas;
  }

  Visitor& _visitor;
  VisibleObject _visible;  // the current object; a member, so that its lists keep their memory for the next object
};

}  // namespace Engine
