#pragma once

#include <array>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/device/Device.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Engine {

// The calls that authored data connects to an event:
//   [["#Shop", "OnBuyClicked"], ["#Shop:PageViewModel", "SetPage", 3]]
// If an object is named, its component with that operation is called.
struct AuthoredCalls {
  size_t AuthoredCount() const { return _calls.size(); }
  void SetAuthored(const Any& data);  // skips invalid calls and then throws one error that names them all
  Any Authored() const;
  void CopyAuthored(const AuthoredCalls& original, const CopyMap& map);

 protected:
  void Call(std::span<const Any> values) const;  // a failing call is logged, the next one runs

 private:
  struct Wire {
    Ref<Object> Target;
    std::string Operation;
    std::optional<Any> Argument;  // empty: the event's own value is passed if the operation takes one
  };
  static Wire Read(const Any& data);
  std::vector<Wire> _calls;
};

// Runs the authored calls first, then the listeners added by code.
template <class... A>
struct AuthoredEvent : Event<A...>, AuthoredCalls {
  void Raise(A... arguments) const {
    if (AuthoredCount() > 0) {
      const std::array<Any, sizeof...(A)> values{Any(arguments)...};
      Call(values);
    }
    Event<A...>::Raise(arguments...);
  }
};

// Base class of buttons, text inputs and similar controls. When code changes a control's value, the event is raised
// afterwards, unless the change is silent or the value is the same, or while a template or scene is being loaded.
// Overridden handlers must call the base class.
struct Control : UiComponent, IDownHandler, IUpHandler {
  bool Interactable = true;
  bool IsInteractable() const;  // also checks all groups above
  Ref<Graphic> Target;
  std::map<std::string, Ref<Sprite>> Sprites;  // "Pressed" replaces the target's sprite while the control is held down

  void HandleDown(PointerEvent& event) override;  // selects the control
  void HandleUp(PointerEvent& event) override;

 protected:
  bool Accepts(const PointerEvent& event) const;  // true for the first button if the control is interactable
  bool IsBeingLoaded() const { return Owner().IsTemplate(); }

 private:
  Ref<Sprite> _released;  // the target's own sprite while "Pressed" replaces it
  DESCRIBED(Control)
};

struct Button : Control, IClickHandler, ISubmitHandler {
  AuthoredEvent<> Clicked;
  void HandleClick(PointerEvent& event) override;
  void HandleSubmit(PointerEvent& event) override { HandleClick(event); }
  DESCRIBED(Button)
};

struct ToggleGroup;
struct Toggle : Control, IClickHandler, ISubmitHandler {
  bool IsOn() const { return _isOn; }
  void SetIsOn(bool isOn, bool isSilent = false);
  Ref<ToggleGroup> Group;
  Ref<SceneObject> On, Off;    // are active while it is on, and while it is off
  bool SwitchesItself = true;  // a tap switches it; false: only code does
  AuthoredEvent<bool> Changed;
  void HandleClick(PointerEvent& event) override;
  void HandleSubmit(PointerEvent& event) override { HandleClick(event); }
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleLoaded() { ShowState(); }

 private:
  friend struct ToggleGroup;
  void ShowState() const;
  void SwitchOff(bool isSilent);
  void SwitchOffOthers(bool isSilent);
  bool _isOn = false;
  DESCRIBED(Toggle)
};
// At most one of its active toggles is on. Without AllowsNone, only another toggle or AllOff switches it off.
struct ToggleGroup : Component {
  bool AllowsNone = false;
  bool AnyOn() const;
  void AllOff();                         // even if AllowsNone is false
  std::vector<Toggle*> Toggles() const;  // the active ones
  DESCRIBED(ToggleGroup)
};

struct Slider : Control, IDragHandler {
  float Min() const { return _min; }
  float Max() const { return _max; }
  float Value() const { return _value; }
  float Normalized() const;
  void SetMin(float min), SetMax(float max);          // clamp the value
  void SetValue(float value, bool isSilent = false);  // limited to Min and Max
  void SetNormalized(float share);
  bool IsWhole = false;
  Ref<UiRect> Fill, Handle;  // their anchors follow the value
  AuthoredEvent<float> Changed;
  void HandleDown(PointerEvent& event) override;
  void HandleDrag(PointerEvent& event) override;
  void HandleLoaded();

 private:
  float Fitted(float value) const;
  void Follow(const PointerEvent& event);
  void ShowValue() const;
  float _min = 0, _max = 1, _value = 0;
  DESCRIBED(Slider)
};

struct DropDown : Control, IClickHandler, ISelectHandler {
  int32_t Value() const { return _value; }
  void SetValue(int32_t value, bool isSilent = false);  // the index of an option
  std::vector<std::string> Options;
  Ref<Label> Caption;      // shows the chosen option
  Ref<SceneObject> List;   // active while the options are shown; empty: plain rows are created below the control
  Ref<Label> ItemCaption;  // in the list: its row is copied for each option
  AuthoredEvent<int32_t> Changed;
  virtual Ref<SceneObject> CreateBlocker(Canvas& root);  // fills the canvas behind the list; a tap on it closes
  void Show();
  void Hide();  // selects the control again, so that its Select handlers can read the choice
  bool IsShown() const { return _isShown; }
  void HandleClick(PointerEvent& event) override;
  void HandleSelect(PointerEvent&) override {}
  void HandleFrame() override;
  void HandleDisable() override;
  void HandleLoaded();

 private:
  void Close();
  void ShowChoice();
  SceneObject& CreateList();
  SceneObject& CreateRow(SceneObject& list, size_t index);

  int32_t _value = 0;
  bool _isShown = false;
  std::vector<Ref<SceneObject>> _made;  // exist while the options are shown
  DESCRIBED(DropDown)
};

struct TextInput : Control, IClickHandler {
  std::string Text() const { return _text; }
  void SetText(std::string text, bool isSilent = false);
  int32_t CharacterLimit = 0;  // in UTF-16 units; 0: no limit
  static std::string Limited(const std::string& text, int32_t limit);
  // Called in order for each typed character, with the text so far and the position. They return the character to
  // insert, or 0 to reject it.
  std::vector<Callback<char32_t(const std::string&, int32_t, char32_t)>> Validators;
  Ref<Label> Caption;  // shows the text
  AuthoredEvent<const std::string&> Changed, Ended, Submitted;
  void Activate();                                       // opens the keyboard
  void Type(std::string_view text, bool submit = true);  // acts as if the player had typed it
  void HandleClick(PointerEvent& event) override;
  void HandleFrame() override;
  void HandleDisable() override;
  void HandleLoaded();

 private:
  std::string With(const std::string& text, char32_t typed) const;
  void Change(std::string text, bool isSilent);
  void FollowKeyboard();
  void End(bool isSubmitted);

  std::string _text;
  bool _isEditing = false;
  Ref<Keyboard> _keyboard;
  DESCRIBED(TextInput)
};

}  // namespace Engine
