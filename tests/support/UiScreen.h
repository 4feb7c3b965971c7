#pragma once

#include "engine/Application.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

// An application with an empty canvas of 1280 by 720 pixels that receives taps.
struct UiScreen {
  Engine::Application App;
  Engine::EventSystem& Events = Engine::SceneObject::Create("events").Add<Engine::EventSystem>();
  Engine::SceneObject& Canvas = Engine::SceneObject::Create("canvas");

  UiScreen() {
    App.Start();
    Canvas.Add<Engine::Canvas>();
  }
  // Adds a picture at `area`, which is relative to the lower left corner of the parent.
  static Engine::SceneObject& Picture(const std::string& name, Engine::SceneObject& parent, Engine::Rect area) {
    auto& object = Engine::SceneObject::Create(name, parent);
    auto& rect = object.Add<Engine::UiRect>();
    object.Add<Engine::Image>();
    rect.AnchorMin = rect.AnchorMax = rect.Pivot = {0, 0};
    rect.AnchoredPosition = {area.X, area.Y};
    rect.SizeDelta = {area.Width, area.Height};
    return object;
  }
  void Tap(Engine::Vector2 at) {
    Engine::Input::Press(at);
    Engine::Input::Release();
    App.Frames(2);
  }
  void Tap(Engine::SceneObject& object) {
    Engine::EventSystem::Tap(object);
    App.Frames(2);
  }
};
