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

// Fingers, mouse and keys as they are in this frame. All places are pixels from the lower left.
struct Input {
  static std::vector<Touch> Touches();
  static Vector2 PointerPosition();  // first finger or mouse
  static bool IsHeld(int32_t button = 0), WentDown(int32_t button = 0), WentUp(int32_t button = 0);
  static bool KeyWentDown(std::string_view key);  // "escape" (also the back key), "[", "f9"

  // By the window or a test; current from the next frame on. A press and its release take a frame each, however close
  // they come. Fingers count from 0; -1, -2 and -3 are the left, right and middle button of the mouse.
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
  Ref<SceneObject> Pressed;  // while it is held: what got the Down or would get the Click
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
// Beside IDragHandler, for what moves by itself: told of a press from which a drag may follow, so that it can stop.
struct IHoldHandler {
  virtual ~IHoldHandler() = default;
  virtual void HandleHold() = 0;
};

// Sends the pointers' events to the interface; without one in the loaded scenes there are none. An event goes to the
// nearest object, from the topmost hit upwards, that has a handler of its kind. Down and Up on the same such object
// make a Click; a drag begins past the threshold and takes the press from whatever else had it.
struct EventSystem : Component {
  int32_t DragThreshold = 8;  // pixels
  Ref<SceneObject> Selected() const { return _selected; }
  void Select(Ref<SceneObject> object);  // runs its Select handlers; none clears
  static Ref<EventSystem> Current();
  static std::vector<SceneObject*> HitsAt(Vector2 screen);  // graphics that receive pointers, topmost first
  static bool IsOverUi(Vector2 screen);
  // To its own enabled handlers, in order.
  static bool Send(SceneObject& object, PointerKind kind, PointerEvent& event);
  static std::optional<PointerEvent> LastEvent(int32_t pointer);
  static Vector2 MiddleOf(const UiRect& rect);  // on the screen, as it is seen there
  // Test: press and release on the middle of its rectangle, over the next two frames.
  static void Tap(SceneObject& object);

  void HandleEnable() override;
  void HandleDisable() override;

 private:
  Ref<SceneObject> _selected;
  DESCRIBED(EventSystem)
};

// The first enabled one beside the event system steers the pointers.
struct InputModule : Component {
  virtual void Process();  // the normal way
  DESCRIBED(InputModule)
};

}  // namespace Engine
