#include "engine/ui/Pointer.h"

#include <algorithm>
#include <map>

#include "engine/assets/Scenes.h"
#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/ui/Hits.h"
#include "engine/ui/PointerFilter.h"
#include "engine/ui/Taps.h"
#include "engine/ui/UiRect.h"

namespace Engine {

DESCRIBE(EventSystem, Component, DragThreshold);
DESCRIBE(InputModule, Component);

// ---- Fingers, mouse and keys

namespace {

bool IsMouse(int32_t finger) { return finger < 0; }
int32_t ButtonOf(int32_t finger) { return IsMouse(finger) ? -1 - finger : 0; }  // a finger counts as the first button

struct InputReport {
  enum class What : uint8_t { Press, Move, Release };
  What Is;
  Vector2 At;
  int32_t Finger;
};
struct InputState {
  std::vector<InputReport> Reports;  // since the last frame
  std::vector<std::string> NextKeys, Keys;
  std::vector<Touch> Held;  // includes mouse buttons; released ones are removed in the next frame
  Vector2 Pointer;
  bool HasMouseMoved = false;

  Touch* Find(int32_t finger) {
    auto found = std::ranges::find(Held, finger, &Touch::Finger);
    return found == Held.end() ? nullptr : &*found;
  }
  const Touch* OfButton(int32_t button) const {
    auto found = std::ranges::find(Held, button, [](const Touch& touch) { return ButtonOf(touch.Finger); });
    return found == Held.end() ? nullptr : &*found;
  }
};
InputState _input;

void MoveTouch(Touch& touch, Vector2 to) {
  touch.Delta += to - touch.Position;
  touch.Position = to;
  touch.Phase = TouchPhase::Moved;
}

void Apply(const InputReport& report) {
  Touch* held = _input.Find(report.Finger);
  if (report.Is == InputReport::What::Release) {
    if (held) held->Phase = TouchPhase::Ended;
    return;
  }
  if (held && report.At != held->Position) MoveTouch(*held, report.At);
  if (!held && report.Is == InputReport::What::Press) {
    _input.Held.push_back({report.At, {}, TouchPhase::Began, report.Finger});
  }
  if (IsMouse(report.Finger)) {  // the mouse has one position for all its buttons
    _input.HasMouseMoved = true;
    for (Touch& touch : _input.Held) {
      if (IsMouse(touch.Finger) && touch.Position != report.At) MoveTouch(touch, report.At);
    }
  }
  if (IsMouse(report.Finger) || (!_input.Held.empty() && _input.Held[0].Finger == report.Finger)) {
    _input.Pointer = report.At;
  }
}

void ApplyReports() {
  std::erase_if(_input.Held, [](const Touch& touch) { return touch.Phase == TouchPhase::Ended; });
  for (Touch& touch : _input.Held) touch.Phase = TouchPhase::Stationary, touch.Delta = {};
  _input.Keys = std::exchange(_input.NextKeys, {});
  _input.HasMouseMoved = false;

  auto reports = std::exchange(_input.Reports, {});
  std::vector<int32_t> changed;  // each finger begins or ends only once per frame; further events wait for the next one
  for (const InputReport& report : reports) {
    if (std::ranges::count(changed, report.Finger)) {
      _input.Reports.push_back(report);
      continue;
    }
    Apply(report);
    if (report.Is != InputReport::What::Move) changed.push_back(report.Finger);
  }
}

}  // namespace

std::vector<Touch> Input::Touches() {
  std::vector<Touch> touches;
  std::ranges::copy_if(_input.Held, std::back_inserter(touches), [](const Touch& t) { return !IsMouse(t.Finger); });
  return touches;
}
Vector2 Input::PointerPosition() { return _input.Pointer; }
bool Input::IsHeld(int32_t button) {
  const Touch* touch = _input.OfButton(button);
  return touch && touch->Phase != TouchPhase::Ended;
}
bool Input::WentDown(int32_t button) {
  const Touch* touch = _input.OfButton(button);
  return touch && touch->Phase == TouchPhase::Began;
}
bool Input::WentUp(int32_t button) {
  const Touch* touch = _input.OfButton(button);
  return touch && touch->Phase == TouchPhase::Ended;
}
bool Input::KeyWentDown(std::string_view key) { return std::ranges::count(_input.Keys, key) > 0; }

void Input::Press(Vector2 at, int32_t finger) { _input.Reports.push_back({InputReport::What::Press, at, finger}); }
void Input::Move(Vector2 to, int32_t finger) { _input.Reports.push_back({InputReport::What::Move, to, finger}); }
void Input::Release(int32_t finger) { _input.Reports.push_back({InputReport::What::Release, {}, finger}); }
void Input::PressKey(std::string_view key) { _input.NextKeys.emplace_back(key); }

// ---- Objects under a point

static SceneObject* TopAt(Vector2 screen) {
  const auto hits = TouchedAt(screen);
  return hits.empty() ? nullptr : hits[0].Object;
}

std::vector<SceneObject*> EventSystem::HitsAt(Vector2 screen) {
  std::vector<SceneObject*> objects;
  if (!Current()) return objects;
  for (const Hit& hit : TouchedAt(screen)) objects.push_back(hit.Object);
  return objects;
}
bool EventSystem::IsOverUi(Vector2 screen) { return !HitsAt(screen).empty(); }

// ---- Handlers

namespace {

// Returns whether the component handles this kind of event, and calls it if an event is given.
template <class Handler, void (Handler::*Handle)(PointerEvent&)>
bool Offer(Component& component, PointerEvent* event) {
  auto* handler = dynamic_cast<Handler*>(&component);
  if (handler && event) (handler->*Handle)(*event);
  return handler != nullptr;
}
using OfferFunction = bool (*)(Component&, PointerEvent*);
constexpr OfferFunction _offers[] = {
    // indexed by PointerKind
    Offer<IEnterHandler, &IEnterHandler::HandleEnter>,    Offer<IExitHandler, &IExitHandler::HandleExit>,
    Offer<IDownHandler, &IDownHandler::HandleDown>,       Offer<IUpHandler, &IUpHandler::HandleUp>,
    Offer<IClickHandler, &IClickHandler::HandleClick>,    Offer<IBeginDragHandler, &IBeginDragHandler::HandleBeginDrag>,
    Offer<IDragHandler, &IDragHandler::HandleDrag>,       Offer<IEndDragHandler, &IEndDragHandler::HandleEndDrag>,
    Offer<ISelectHandler, &ISelectHandler::HandleSelect>, Offer<ISubmitHandler, &ISubmitHandler::HandleSubmit>,
};

// Returns the nearest object, from `from` upwards, that has an enabled handler for one of these kinds.
Ref<SceneObject> Nearest(SceneObject* from, std::initializer_list<PointerKind> kinds) {
  for (Ref<SceneObject> object = from; object; object = object->Parent()) {
    for (Component* component : object->Components()) {
      if (!component->IsActiveAndEnabled()) continue;
      for (PointerKind kind : kinds) {
        if (_offers[size_t(kind)](*component, nullptr)) return object;
      }
    }
  }
  return {};
}

}  // namespace

bool EventSystem::Send(SceneObject& object, PointerKind kind, PointerEvent& event) {
  bool isHandled = false;
  for (Component* component : object.Components()) {
    if (!component->IsActiveAndEnabled()) continue;
    FrameClock::Guard(object.Name + " failed to handle a pointer event",
                      [&] { isHandled |= _offers[size_t(kind)](*component, &event); });
  }
  return isHandled;
}

// ---- Pointers

Event<SceneObject&>& Tapped() {
  static Event<SceneObject&> tapped;
  return tapped;
}

namespace {

// A finger or mouse button, with the objects that receive its events.
struct PointerRun {
  PointerEvent Event;
  Ref<SceneObject> Over;     // received Enter
  Ref<SceneObject> Down;     // receives Up, wherever the press ends
  Ref<SceneObject> Clicked;  // receives Click if the press ends on it
  Ref<SceneObject> Dragged;

  void Send(const Ref<SceneObject>& object, PointerKind kind) {
    if (object) EventSystem::Send(*object, kind, Event);
  }

  void Enter(SceneObject* hit) {
    Ref<SceneObject> next = Nearest(hit, {PointerKind::Enter, PointerKind::Exit});
    if (next == Over) return;
    Ref<SceneObject> last = std::exchange(Over, next);
    Send(last, PointerKind::Exit);
    Send(next, PointerKind::Enter);
  }

  void Press(EventSystem& system) {
    if (Event.IsDragging) EndDrag();  // the last drag hasn't ended, since there was no event system
    SceneObject* hit = TopAt(Event.Position);
    Event.PressPosition = Event.Position;
    Down = Nearest(hit, {PointerKind::Down, PointerKind::Up});
    Clicked = Nearest(hit, {PointerKind::Click});
    Dragged = Nearest(hit, {PointerKind::Drag});
    if (!Dragged) Dragged = Nearest(hit, {PointerKind::BeginDrag, PointerKind::EndDrag});
    Event.Pressed = Down ? Down : Clicked;
    Enter(hit);
    if (system.Selected() && !(hit && hit->IsBelow(*system.Selected()))) system.Select(nullptr);
    if (Dragged) {
      for (auto* moving : Dragged->FindAll<IHoldHandler>()) moving->HandleHold();
    }
    Send(Down, PointerKind::Down);
  }

  void Move(const EventSystem& system) {
    if (!Event.IsDragging && Dragged && (Event.Position - Event.PressPosition).Length() > float(system.DragThreshold)) {
      BeginDrag();
    }
    if (Event.IsDragging) {
      Send(Dragged, PointerKind::Drag);  // no Enter events while dragging, which saves the search through a long list
    } else {
      Enter(TopAt(Event.Position));
    }
  }

  // From now on, only the dragged object receives events of this press.
  void BeginDrag() {
    Event.IsDragging = true;
    const Vector2 now = Event.Position;
    Event.Position = now - Event.Delta;  // the position before this movement, so that a fast first movement isn't lost
    Send(Dragged, PointerKind::BeginDrag);
    Event.Position = now;
    if (Down != Dragged) Send(std::exchange(Down, nullptr), PointerKind::Up);
    if (Clicked != Dragged) Clicked = nullptr;
    if (Over != Dragged) Send(std::exchange(Over, nullptr), PointerKind::Exit);
    Event.Pressed = Dragged;
  }
  void EndDrag() {
    Send(Dragged, PointerKind::EndDrag);
    Event.IsDragging = false;
  }

  void Release() {
    const bool isFinger = Event.Pointer >= 0;
    SceneObject* hit = Clicked || !isFinger ? TopAt(Event.Position) : nullptr;
    const bool isClick = Clicked && Nearest(hit, {PointerKind::Click}) == Clicked;
    const Ref<SceneObject> hovered = hit;  // empty if a handler destroys it
    Send(Down, PointerKind::Up);
    if (isClick) Tapped().Raise(*Clicked);
    if (isClick) Send(Clicked, PointerKind::Click);
    if (Event.IsDragging) EndDrag();
    Event.Pressed = Down = Clicked = Dragged = nullptr;
    Enter(isFinger ? nullptr : hovered.Get());
  }
};
std::map<int32_t, PointerRun> _pointers;
std::vector<EventSystem*> _systems;

PointerRun& RunOf(int32_t finger, Vector2 position, Vector2 delta) {
  PointerRun& pointer = _pointers[finger];
  pointer.Event.Pointer = finger;
  pointer.Event.Button = ButtonOf(finger);
  pointer.Event.Position = position;
  pointer.Event.Delta = delta;
  return pointer;
}

}  // namespace

void ProcessPointers(bool (*isWanted)(const Touch& touch)) {
  Ref<EventSystem> system = EventSystem::Current();
  if (!system) return;
  const std::vector<Touch> held = _input.Held;
  for (const Touch& touch : held) {
    if (touch.Phase == TouchPhase::Stationary || (isWanted && !isWanted(touch))) continue;
    PointerRun& pointer = RunOf(touch.Finger, touch.Position, touch.Delta);
    if (touch.Phase == TouchPhase::Began) pointer.Press(*system);
    if (touch.Phase != TouchPhase::Began && touch.Delta != Vector2()) pointer.Move(*system);
    if (touch.Phase == TouchPhase::Ended) pointer.Release();
  }
  // A mouse whose left button is up hovers; with a filter, hovering is ignored.
  if (!isWanted && _input.HasMouseMoved && !_input.Find(-1)) {
    RunOf(-1, _input.Pointer, _input.Pointer - _pointers[-1].Event.Position).Enter(TopAt(_input.Pointer));
  }
  if (Input::KeyWentDown("return") && system->Selected()) {
    PointerEvent event;
    EventSystem::Send(*system->Selected(), PointerKind::Submit, event);
  }
}

namespace {

void ProcessInput() {
  ApplyReports();
  Ref<EventSystem> system = EventSystem::Current();
  if (!system) return;
  auto modules = system->Owner().FindAll<InputModule>();
  const auto enabled = std::ranges::find_if(modules, [](const InputModule* module) { return module->IsEnabled(); });
  if (enabled != modules.end()) {
    (*enabled)->Process();
  } else {
    ProcessPointers(nullptr);
  }
}
const FrameStep _step(FrameStep::When::Input, [] { FrameClock::Guard("Input failed", ProcessInput); });
const ApplicationPart _part(ApplicationPart::Phase::Scenes, nullptr, [] {
  _input = {};
  _pointers.clear();
});

}  // namespace

void InputModule::Process() { ProcessPointers(nullptr); }

// ---- The event system

void EventSystem::HandleEnable() { _systems.push_back(this); }
void EventSystem::HandleDisable() { std::erase(_systems, this); }

Ref<EventSystem> EventSystem::Current() {
  auto live = std::ranges::find_if(_systems, [](const EventSystem* system) { return system->IsActiveAndEnabled(); });
  return live == _systems.end() ? nullptr : *live;
}

void EventSystem::Select(Ref<SceneObject> object) {
  if (object == _selected) return;
  _selected = object;
  PointerEvent event;
  if (object) Send(*object, PointerKind::Select, event);
}

std::optional<PointerEvent> EventSystem::LastEvent(int32_t pointer) {
  auto known = _pointers.find(pointer);
  return known == _pointers.end() ? std::nullopt : std::optional(known->second.Event);
}

Vector2 EventSystem::MiddleOf(const UiRect& rect) {
  const auto corners = rect.WorldCorners();
  const Vector3 middle = (corners[0] + corners[2]) / 2;
  const Ref<Canvas> canvas = rect.Owner().FindAbove<Canvas>();
  const Ref<Camera> viewer = canvas ? canvas->Root().Viewer() : nullptr;
  return viewer ? viewer->ToScreen(middle) : Vector2{middle.X, middle.Y};
}

void EventSystem::Tap(SceneObject& object) {
  Ref<UiRect> rect = object.Find<UiRect>();
  if (!rect || !object.FindAbove<Canvas>())
    throw ArgumentError(object.Name + " is not on a canvas and can't be tapped.", object.Name);
  Input::Press(MiddleOf(*rect));
  Input::Release();
}

}  // namespace Engine
