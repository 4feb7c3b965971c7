#include "engine/ui/Controls.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Engine {

DESCRIBE(Control, UiComponent, Interactable, Target, Sprites);
DESCRIBE(Button, Control, Clicked);
DESCRIBE(Toggle, Control, Group, On, Off, SwitchesItself, Changed);
PROPERTIES(Toggle, IsOn);
DESCRIBE(ToggleGroup, Component, AllowsNone, AllOff);
DESCRIBE(Slider, Control, IsWhole, Fill, Handle, Changed);
PROPERTIES(Slider, Min, Max, Value);
DESCRIBE(DropDown, Control, Options, Caption, List, ItemCaption, Changed, Show, Hide);
PROPERTIES(DropDown, Value);
DESCRIBE(TextInput, Control, CharacterLimit, Caption, Changed, Ended, Submitted, Activate);
PROPERTIES(TextInput, Text);

// ---- Calls from the data

// The component of a named object that has the operation; anything else answers for itself.
static Object* WithOperation(Object& target, const std::string& operation) {
  auto* object = dynamic_cast<SceneObject*>(&target);
  if (!object) return target.GetType().FindOperation(operation) ? &target : nullptr;
  auto components = object->Components();
  auto found = std::ranges::find_if(components, [&operation](const Component* component) {
    return component->GetType().FindOperation(operation) != nullptr;
  });
  return found == components.end() ? nullptr : *found;
}

// An argument that names an object leads to it, if that is what the operation takes.
static Any ReadArgument(const Any& data, const NamedOperation& operation) {
  static thread_local std::type_index wanted = typeid(void);
  if (operation.Parameters.size() != 1 || !ReferenceReader::Current) return data;
  if (!data.Is<std::string>() && !data.Is<ValueMap>()) return data;
  wanted = operation.Parameters[0];
  const Type* type = Type::Find(wanted);
  const bool isObject = wanted == typeid(SceneObject) || wanted == typeid(Object) ||
                        (type && (type->IsA(Component::OwnType) || type->IsA(DataAsset::OwnType)));
  if (!isObject) return data;
  Object* found = ReferenceReader::Current->Find(data, wanted, [](Object& candidate) {
    if (wanted == typeid(Object)) return true;
    const Type* needed = Type::Find(wanted);
    return needed ? candidate.GetType().IsA(*needed) : std::type_index(typeid(candidate)) == wanted;
  });
  return found ? Any(*found) : Any();
}

AuthoredCalls::Wire AuthoredCalls::Read(const Any& data) {
  if (data.Count() < 2 || data.Count() > 3)
    throw FormatError("A call is [target, operation] or [target, operation, argument].");
  Wire wire;
  wire.Operation = data[1].ToText();
  Ref<Object> named = data[0].As<Object>();
  if (!named && ReferenceReader::Current) {
    named = ReferenceReader::Current->Find(data[0], typeid(Object), [](Object&) { return true; });
    if (!named) return wire;  // the reader has said so
  }
  if (!named) throw ArgumentError(data[0].ToText() + " is no object.");
  wire.Target = WithOperation(*named, wire.Operation);
  if (!wire.Target) throw ArgumentError(data[0].ToText() + " has no operation " + wire.Operation + ".");
  if (data.Count() == 3) {
    wire.Argument = ReadArgument(data[2], *wire.Target->GetType().FindOperation(wire.Operation));
  }
  return wire;
}

void AuthoredCalls::SetAuthored(const Any& data) {
  _calls.clear();
  std::string problems;
  for (size_t i = 0; i < data.Count(); ++i) {
    try {
      Wire wire = Read(data[i]);
      if (wire.Target) _calls.push_back(std::move(wire));
    } catch (const Error& error) { problems += (problems.empty() ? "" : " ") + std::string(error.what()); }
  }
  if (!problems.empty()) throw FormatError(problems);
}

Any AuthoredCalls::Authored() const {
  ValueList calls;
  for (const Wire& wire : _calls) {
    ValueList call{Any(wire.Target), wire.Operation};
    if (wire.Argument) call.push_back(*wire.Argument);
    calls.emplace_back(std::move(call));
  }
  return calls;
}

void AuthoredCalls::CopyAuthored(const AuthoredCalls& original, const CopyMap& map) {
  _calls = original._calls;
  for (size_t i = 0; i < _calls.size(); ++i) {
    CopyValue(original._calls[i].Target, _calls[i].Target, map);
    if (_calls[i].Argument) CopyValue(*original._calls[i].Argument, *_calls[i].Argument, map);
  }
}

void AuthoredCalls::Call(std::span<const Any> values) const {
  const std::vector<Wire> calls = _calls;  // a call may write them
  for (const Wire& wire : calls) {
    if (!wire.Target) continue;
    Object& target = *wire.Target;
    const NamedOperation& operation = *target.GetType().FindOperation(wire.Operation);
    std::vector<Any> arguments(values.begin(), values.end());
    if (wire.Argument) arguments = {*wire.Argument};
    arguments.resize(operation.Parameters.size());
    FrameClock::Guard(TypeName(typeid(target)) + "." + wire.Operation + " failed",
                      [&] { operation.Call(target, arguments); });
  }
}

// ---- What all controls share

bool Control::IsInteractable() const {
  if (!Interactable) return false;
  return std::ranges::all_of(Owner().FindAllAbove<CanvasGroup>(),
                             [](const CanvasGroup* group) { return group->IsInteractable || !group->IsEnabled(); });
}

bool Control::Takes(const PointerEvent& event) const { return event.Button == 0 && IsInteractable(); }

void Control::HandleDown(PointerEvent& event) {
  Ref<EventSystem> system = EventSystem::Current();
  if (!Takes(event)) return;
  if (system) system->Select(Owner());
  if (_released) return;  // another finger holds it already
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
  if (Takes(event)) Clicked.Raise();
}

// ---- Toggles

static std::vector<Toggle*> _toggles;  // the active ones

void Toggle::HandleEnable() {
  _toggles.push_back(this);
  if (_isOn) SwitchOffOthers(false);
}
void Toggle::HandleDisable() { std::erase(_toggles, this); }

void Toggle::HandleClick(PointerEvent& event) {
  if (SwitchesItself && Takes(event)) SetIsOn(!_isOn);
}

void Toggle::SetIsOn(bool isOn, bool isSilent) {
  if (isOn == _isOn) return;
  const bool isGrouped = Group && Group->IsActiveAndEnabled() && IsActiveAndEnabled();
  if (!isOn && isGrouped && !Group->AllowsNone) return;
  _isOn = isOn;
  if (IsBeingFilled()) return;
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
  if (IsBeingFilled()) {  // its limits may follow
    _value = value;
    return;
  }
  value = Fitted(value);
  const bool isChange = std::exchange(_value, value) != value;
  ShowValue();
  if (isChange && !isSilent) Changed.Raise(value);
}

float Slider::Normalized() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }
void Slider::SetNormalized(float f) { SetValue(Lerp(_min, _max, f)); }

void Slider::HandleLoaded() {
  _value = Fitted(_value);
  ShowValue();
}

void Slider::ShowValue() const {
  const float f = Normalized();
  if (Fill) Fill->AnchorMin.X = 0, Fill->AnchorMax.X = f;
  if (Handle) Handle->AnchorMin.X = Handle->AnchorMax.X = f;
}

void Slider::HandleDown(PointerEvent& event) {
  Control::HandleDown(event);
  Follow(event);
}
void Slider::HandleDrag(PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  if (!Takes(event)) return;
  Ref<UiRect> moving = Handle ? Handle : Fill;  // its parent is the track
  Ref<SceneObject> parent = moving ? moving->Owner().Parent() : nullptr;
  Ref<UiRect> track = parent ? parent->Find<UiRect>() : nullptr;
  if (!track) track = GetRect();
  const Rect local = track->Local();
  std::optional<Vector2> point = track->FromScreen(event.Position);
  if (point && local.Width > 0) SetNormalized((point->X - local.X) / local.Width);
}

// ---- Drop-downs

// One of the options on show.
struct DropDownRow : UiComponent, IClickHandler {
  Ref<DropDown> Of;
  int32_t Index = 0;
  void HandleClick(PointerEvent&) override {
    if (!Of) return;
    Of->SetValue(Index);
    Of->Hide();
  }
  DESCRIBED(DropDownRow)
};
DESCRIBE(DropDownRow, UiComponent);

void DropDown::SetValue(int32_t value, bool isSilent) {
  if (!Options.empty() && !IsBeingFilled()) value = std::clamp(value, 0, int32_t(Options.size()) - 1);
  const bool isChange = std::exchange(_value, value) != value;
  ShowChoice();
  if (isChange && !isSilent && !IsBeingFilled()) Changed.Raise(value);
}

void DropDown::HandleLoaded() { SetValue(_value, true); }
void DropDown::HandleFrame() { ShowChoice(); }  // code changes Options without telling

void DropDown::ShowChoice() {
  if (!Caption) return;
  const bool isKnown = _value >= 0 && size_t(_value) < Options.size();
  if (Caption->Text != (isKnown ? Options[size_t(_value)] : "")) Caption->Text = isKnown ? Options[size_t(_value)] : "";
}

void DropDown::HandleClick(PointerEvent& event) {
  if (!Takes(event)) return;
  if (_isShown) {
    Hide();
  } else {
    Show();
  }
}

static constexpr int32_t _listOrder = 30000;  // above all that a screen has

static Canvas& DrawAbove(SceneObject& object, int32_t order) {
  Canvas& canvas = object.Require<Canvas>();
  canvas.OverrideSorting = true;
  canvas.SortingOrder = order;
  return canvas;
}

static UiRect& Stretch(SceneObject& object) {
  UiRect& rect = object.Require<UiRect>();
  rect.AnchorMin = {0, 0};
  rect.AnchorMax = {1, 1};
  rect.AnchoredPosition = rect.SizeDelta = {};
  return rect;
}

void DropDown::Show() {
  Ref<Canvas> canvas = Owner().FindAbove<Canvas>();
  if (_isShown || !canvas || !IsActiveAndEnabled()) return;
  _isShown = true;
  _made.push_back(CreateBlocker(canvas->Root()));
  SceneObject& list = List ? *List : CreateList();
  DrawAbove(list, _listOrder);
  for (size_t i = 0; i < Options.size(); ++i) {
    SceneObject& row = CreateRow(list, i);
    auto& choice = row.Add<DropDownRow>();
    choice.Of = this;
    choice.Index = int32_t(i);
    if (Ref<Toggle> mark = row.FindBelow<Toggle>()) mark->SetIsOn(int32_t(i) == _value, true);
  }
  list.SetActive(true);
}

Ref<SceneObject> DropDown::CreateBlocker(Canvas& root) {
  SceneObject& blocker = SceneObject::Create("Blocker", root.Owner());
  Stretch(blocker);
  DrawAbove(blocker, _listOrder - 1);
  blocker.Add<Image>().Color.A = 0;
  blocker.Add<Button>().Clicked.Add(Bind<&DropDown::Hide>(this));
  return blocker;
}

SceneObject& DropDown::CreateList() {
  SceneObject& list = SceneObject::Create("List", Owner());
  UiRect& rect = Stretch(list);
  rect.AnchorMax.Y = 0;
  rect.Pivot.Y = 1;
  _made.push_back(list);
  return list;
}

SceneObject& DropDown::CreateRow(SceneObject& list, size_t index) {
  if (!ItemCaption) {
    SceneObject& row = SceneObject::Create(Options[index], list);
    UiRect& rect = Stretch(row);
    const float height = GetRect().Size().Y;
    rect.AnchorMin.Y = rect.AnchorMax.Y = rect.Pivot.Y = 1;
    rect.SizeDelta.Y = height;
    rect.AnchoredPosition.Y = -height * float(index);
    row.Add<Label>().Text = Options[index];
    return row;
  }
  // The sample row is what can be pressed around its caption.
  Ref<Control> control = ItemCaption->Owner().FindAbove<Control>();
  SceneObject& sample =
      control && control->Owner().IsBelow(list) && &control->Owner() != &list ? control->Owner() : ItemCaption->Owner();
  auto labels = sample.FindAllBelow<Label>(true);
  const auto place = std::ranges::find(labels, ItemCaption.Get()) - labels.begin();
  SceneObject& row = Copy(sample, sample.Parent());
  row.Name = Options[index];
  row.FindAllBelow<Label>(true)[size_t(place)]->Text = Options[index];
  sample.SetActive(false);
  row.SetActive(true);
  _made.push_back(row);
  return row;
}

void DropDown::Hide() {
  if (!_isShown) return;
  Close();
  Ref<EventSystem> system = EventSystem::Current();
  if (!system) return;
  system->Select(nullptr);
  system->Select(Owner());
}

void DropDown::Close() {
  if (!std::exchange(_isShown, false)) return;
  for (const Ref<SceneObject>& made : std::exchange(_made, {})) Destroy(made);
  if (List) List->SetActive(false);
}
void DropDown::HandleDisable() { Close(); }

// ---- Text inputs

static int32_t LengthOf(const std::string& text) { return int32_t(ToUtf16(text).size()); }

static std::u32string Characters(std::string_view text) {
  std::u32string characters;
  const std::u16string units = ToUtf16(text);
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t character = units[i];
    if (character >= 0xD800 && character < 0xDC00 && i + 1 < units.size()) {  // the first of a pair
      character = 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00);
    }
    characters.push_back(character);
  }
  return characters;
}

static std::string TextOf(char32_t character) {
  if (character < 0x10000) return FromUtf16(std::u16string(1, char16_t(character)));
  character -= 0x10000;
  return FromUtf16(std::u16string{char16_t(0xD800 + (character >> 10)), char16_t(0xDC00 + (character & 0x3FF))});
}

// The text with one more character, or as it was when that is rejected.
std::string TextInput::With(const std::string& text, char32_t typed) const {
  for (const auto& validator : Validators) {
    typed = validator(text, LengthOf(text), typed);
    if (typed == 0) return text;
  }
  std::string longer = text + TextOf(typed);
  return CharacterLimit > 0 && LengthOf(longer) > CharacterLimit ? text : longer;
}

std::string TextInput::Limited(const std::string& text, int32_t limit) {
  if (limit <= 0 || LengthOf(text) <= limit) return text;
  std::u16string units = ToUtf16(text).substr(0, size_t(limit));
  if (units.back() >= 0xD800 && units.back() < 0xDC00) units.pop_back();  // no half characters
  return FromUtf16(units);
}

void TextInput::SetText(std::string text, bool isSilent) {
  if (IsBeingFilled()) {  // the limit may follow
    _text = std::move(text);
  } else {
    Change(Limited(text, CharacterLimit), isSilent);
  }
}

void TextInput::HandleLoaded() {
  _text = Limited(_text, CharacterLimit);
  if (Caption) Caption->Text = EscapeTags(_text);
}

void TextInput::Change(std::string text, bool isSilent) {
  if (text == _text) return;
  _text = std::move(text);
  if (Caption) Caption->Text = EscapeTags(_text);
  if (_keyboard) _keyboard->Text = _text;
  if (!isSilent) Changed.Raise(_text);
}

void TextInput::HandleClick(PointerEvent& event) {
  if (Takes(event)) Activate();
}

void TextInput::Activate() {
  if (_isEditing || !IsActiveAndEnabled() || !IsInteractable()) return;
  _isEditing = true;
  if (Ref<EventSystem> system = EventSystem::Current()) system->Select(Owner());
  _keyboard = Keyboard::Open(_text, false);
}

void TextInput::Type(std::string_view text, bool submit) {
  Activate();
  if (!_isEditing) return;
  for (char32_t character : Characters(text)) Change(With(_text, character), false);
  if (submit) End(true);
}

void TextInput::HandleFrame() {
  if (!_isEditing) return;
  FollowKeyboard();
  Ref<EventSystem> system = EventSystem::Current();
  if (system && system->Selected() != Ref(Owner())) End(false);
}

void TextInput::FollowKeyboard() {
  if (!_keyboard) return;
  if (_keyboard->Text != _text) {
    std::string text;
    for (char32_t character : Characters(_keyboard->Text)) text = With(text, character);
    Change(text, false);
    if (_keyboard) _keyboard->Text = _text;
  }
  if (_keyboard && _keyboard->IsDone) End(true);
}

void TextInput::End(bool isSubmitted) {
  if (!std::exchange(_isEditing, false)) return;
  _keyboard = nullptr;
  if (isSubmitted) Submitted.Raise(_text);
  Ended.Raise(_text);
}
void TextInput::HandleDisable() { End(false); }

}  // namespace Engine
