#include "engine/ui/Controls.h"

#include <algorithm>

namespace Engine {

DESCRIBE(Control, UiComponent, Interactable, Target, Sprites);
DESCRIBE(Button, Control, Clicked);
DESCRIBE(Toggle, Control, Group, On, Off, SwitchesItself, Changed);
PROPERTIES(Toggle, IsOn);
DESCRIBE(ToggleGroup, Component, AllowsNone, AllOff);
DESCRIBE(Slider, Control, IsWhole, Fill, Handle, Changed);
PROPERTIES(Slider, Min, Max, Value);

// ---- Shared by all controls

bool Control::IsInteractable() const {
  if (!Interactable) return false;
  return std::ranges::all_of(Owner().FindAllAbove<CanvasGroup>(),
                             [](const CanvasGroup* group) { return group->IsInteractable || !group->IsEnabled(); });
}

bool Control::Accepts(const PointerEvent& event) const { return event.Button == 0 && IsInteractable(); }

void Control::HandleDown(PointerEvent& event) {
  Ref<EventSystem> system = EventSystem::Current();
  if (!Accepts(event)) return;
  if (system) system->Select(Owner());
  if (_released) return;  // another finger already holds it
  auto* image = dynamic_cast<Image*>(Target.Get());
  const auto pressed = Sprites.find("Pressed");
  if (image && pressed != Sprites.end() && pressed->second) _released = std::exchange(image->Sprite, pressed->second);
}

void Control::HandleUp(PointerEvent&) {
  const Ref<Engine::Sprite> released = std::exchange(_released, {});
  auto* image = dynamic_cast<Image*>(Target.Get());
  if (released && image && image->Sprite == Sprites["Pressed"]) image->Sprite = released;
}

void Button::HandleClick(PointerEvent& event) {
  if (Accepts(event)) Clicked.Raise();
}

// ---- Toggles

static std::vector<Toggle*> _toggles;  // the active ones

void Toggle::HandleEnable() {
  _toggles.push_back(this);
  if (_isOn) SwitchOffOthers(false);
}
void Toggle::HandleDisable() { std::erase(_toggles, this); }

void Toggle::HandleClick(PointerEvent& event) {
  if (SwitchesItself && Accepts(event)) SetIsOn(!_isOn);
}

void Toggle::SetIsOn(bool isOn, bool isSilent) {
  if (isOn == _isOn) return;
  const bool isGrouped = Group && Group->IsActiveAndEnabled() && IsActiveAndEnabled();
  if (!isOn && isGrouped && !Group->AllowsNone) return;
  _isOn = isOn;
  if (IsBeingLoaded()) return;
  ShowState();
  if (isOn && isGrouped) SwitchOffOthers(isSilent);
  if (!isSilent) Changed.Raise(isOn);
}

void Toggle::ShowState() const {
  if (On) On->SetActive(_isOn);
  if (Off) Off->SetActive(!_isOn);
}

void Toggle::SwitchOff(bool isSilent) {
  if (!std::exchange(_isOn, false)) return;
  ShowState();
  if (!isSilent) Changed.Raise(false);
}

void Toggle::SwitchOffOthers(bool isSilent) {
  if (!Group) return;
  for (Toggle* other : Group->Toggles()) {
    if (other != this) other->SwitchOff(isSilent);
  }
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
  std::vector<Toggle*> own;
  std::ranges::copy_if(_toggles, std::back_inserter(own),
                       [this](const Toggle* toggle) { return toggle->Group.Get() == this; });
  return own;
}
bool ToggleGroup::AnyOn() const { return std::ranges::any_of(Toggles(), &Toggle::IsOn); }
void ToggleGroup::AllOff() {
  for (Toggle* toggle : Toggles()) toggle->SwitchOff(false);
}

// ---- Sliders

void Slider::SetMin(float min) {
  _min = min;
  SetValue(_value);
}
void Slider::SetMax(float max) {
  _max = max;
  SetValue(_value);
}

float Slider::Fitted(float value) const {
  return std::max(std::min(IsWhole ? float(RoundEven(value)) : value, _max), _min);
}

void Slider::SetValue(float value, bool isSilent) {
  if (IsBeingLoaded()) {  // the limits may be set later
    _value = value;
    return;
  }
  value = Fitted(value);
  const bool isChange = std::exchange(_value, value) != value;
  ShowValue();
  if (isChange && !isSilent) Changed.Raise(value);
}

float Slider::Normalized() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }
void Slider::SetNormalized(float share) { SetValue(Lerp(_min, _max, share)); }

void Slider::HandleLoaded() {
  _value = Fitted(_value);
  ShowValue();
}

void Slider::ShowValue() const {
  const float share = Normalized();
  if (Fill) Fill->AnchorMin.X = 0, Fill->AnchorMax.X = share;
  if (Handle) Handle->AnchorMin.X = Handle->AnchorMax.X = share;
}

void Slider::HandleDown(PointerEvent& event) {
  Control::HandleDown(event);
  Follow(event);
}
void Slider::HandleDrag(PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  if (!Accepts(event)) return;
  Ref<UiRect> moving = Handle ? Handle : Fill;  // its parent is the track
  Ref<SceneObject> parent = moving ? moving->Owner().Parent() : nullptr;
  Ref<UiRect> track = parent ? parent->Find<UiRect>() : nullptr;
  if (!track) track = GetRect();
  const Rect local = track->Local();
  std::optional<Vector2> point = track->FromScreen(event.Position);
  if (point && local.Width > 0) SetNormalized((point->X - local.X) / local.Width);
}

}  // namespace Engine
