#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace Engine {

struct UiRect;

ENUM(TouchPhase, Began, Moved, Stationary, Ended, Cancelled);
struct Touch {
  Vector2 Position, Delta;
  TouchPhase Phase = TouchPhase::Began;
  int32_t Finger = 0;
};

// The state of fingers, mouse and keys in this frame. All positions are in pixels from the lower left corner.
struct Input {
  static std::vector<Touch> Touches();
  static Vector2 PointerPosition();  // first finger or mouse
  static bool IsHeld(int32_t button = 0), WentDown(int32_t button = 0), WentUp(int32_t button = 0);
  static bool KeyWentDown(std::string_view key);  // "escape" (also the back key), "[", "f9"

  // Called by the window, and by tests and programs that play the game; takes effect in the next input step of the
  // frame loop. A press and its release take one frame each, even if they arrive together. Fingers are numbered from 0;
  // -1, -2 and -3 are the left, right and middle mouse button.
  static void Press(Vector2 at, int32_t finger = 0);
  static void Move(Vector2 to, int32_t finger = 0);
  static void Release(int32_t finger = 0);
  static void PressKey(std::string_view key);
};

ENUM(PointerKind, Enter, Exit, Down, Up, Click, BeginDrag, Drag, EndDrag, Select, Submit);
struct PointerEvent {
  Vector2 Position, PressPosition, Delta;
  int32_t Pointer = 0, Button = 0;  // Pointer: 0 first finger, -1 left mouse button
  bool IsDragging = false;
  Ref<SceneObject> Pressed;  // during a press, the object that handles it
};
#define POINTER_HANDLER(Kind)                           \
  struct I##Kind##Handler {                             \
    virtual ~I##Kind##Handler() = default;              \
    virtual void Handle##Kind(PointerEvent& event) = 0; \
  }
POINTER_HANDLER(Enter);
POINTER_HANDLER(Exit);
POINTER_HANDLER(Down);
POINTER_HANDLER(Up);
POINTER_HANDLER(Click);
POINTER_HANDLER(BeginDrag);
POINTER_HANDLER(Drag);
POINTER_HANDLER(EndDrag);
POINTER_HANDLER(Select);
POINTER_HANDLER(Submit);
// For draggable objects that move by themselves: called for a press that may become a drag, so that they can stop.
struct IHoldHandler {
  virtual ~IHoldHandler() = default;
  virtual void HandleHold() = 0;
};

// Sends pointer events to the interface; without one in the loaded scenes there are none. An event goes to the nearest
// object with a handler for it, starting at the topmost object hit and going up through its parents. Down and Up on the
// same object make a Click. A drag begins beyond the threshold and cancels the press for all other objects.
struct EventSystem : Component {
  int32_t DragThreshold = 8;  // pixels
  Ref<SceneObject> Selected() const { return _selected; }
  void Select(Ref<SceneObject> object);  // calls its Select handlers; empty: clears the selection
  static Ref<EventSystem> Current();
  static std::vector<SceneObject*> HitsAt(Vector2 screen);  // graphics that receive pointers, topmost first
  static bool IsOverUi(Vector2 screen);
  // To its own enabled handlers, in order.
  static bool Send(SceneObject& object, PointerKind kind, PointerEvent& event);
  static std::optional<PointerEvent> LastEvent(int32_t pointer);
  static Vector2 MiddleOf(const UiRect& rect);  // in screen coordinates, as drawn
  // For tests: presses and releases the middle of the object's rectangle in the next two frames.
  static void Tap(SceneObject& object);

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Ref<SceneObject> _selected;
  DESCRIBED(EventSystem)
};

// The first enabled InputModule on the event system's object controls the pointers.
struct InputModule : Component {
  virtual void Process();  // default: all pointers reach the interface
  DESCRIBED(InputModule)
};

}  // namespace Engine
