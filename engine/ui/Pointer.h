#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// pixels from the lower left
ENUM(TouchPhase, Began, Moved, Stationary, Ended, Cancelled);
struct Touch {
  Vector2 Position, Delta;
  TouchPhase Phase = TouchPhase::Began;
  int32_t Finger = 0;
};
struct Input {
  static std::vector<Touch> Touches();
  static Vector2 PointerPosition();  // first finger or mouse
  static bool IsHeld(int32_t button = 0), WentDown(int32_t button = 0), WentUp(int32_t button = 0);
  static bool KeyWentDown(std::string_view key);      // "escape" (also the back key), "[", "f9"
  static void Press(Vector2 at, int32_t finger = 0);  // by the window or a test; current from the next frame on
  static void Move(Vector2 to, int32_t finger = 0);
  static void Release(int32_t finger = 0);
  static void PressKey(std::string_view key);
};
ENUM(PointerKind, Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag, Select, Submit);
struct PointerEvent {
  Vector2 Position, PressPosition, Delta;
  int32_t Pointer = 0, Button = 0;
  bool IsDragging = false;
  Ref<SceneObject> Pressed;
};  // Pointer: 0 first finger, -1 left mouse button
#define POINTER_HANDLER(Kind)                           \
  struct I##Kind##Handler {                             \
    virtual ~I##Kind##Handler() = default;              \
    virtual void Handle##Kind(PointerEvent& event) = 0; \
  };
POINTER_HANDLER(Enter)
POINTER_HANDLER(Exit) POINTER_HANDLER(Down) POINTER_HANDLER(Up) POINTER_HANDLER(Click) POINTER_HANDLER(BeginDrag)
    POINTER_HANDLER(Drag) POINTER_HANDLER(EndDrag) POINTER_HANDLER(Select) POINTER_HANDLER(Submit) struct EventSystem
    : Component {
  int32_t DragThreshold = 8;
  Ref<SceneObject> Selected() const;
  void Select(Ref<SceneObject> object);  // runs its Select handlers; none clears
  static Ref<EventSystem> Current();
  static std::vector<SceneObject*> HitsAt(
      Vector2 screen);  // graphics that receive pointers, topmost first; none without an event system
  static bool IsOverUi(Vector2 screen);
  static bool Send(SceneObject& object, PointerKind kind,
                   PointerEvent& event);  // to its own enabled handlers, in order
  static std::optional<PointerEvent> LastEvent(int32_t pointer);
  static void Tap(
      SceneObject& object);  // test: press and release on the middle of its rectangle, over the next two frames
};
struct InputModule : Component {
  virtual void Process();
};  // the first enabled one beside the event system steers the pointers; Process is the normal way

}  // namespace Engine
