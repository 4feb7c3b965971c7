#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/Pointer.h"

namespace Engine {

// code writes that change a value raise its event after storing it; equal values raise nothing
template <class... A>
struct AuthoredEvent : Event<A...> {  // first the calls from the data, then the code's listeners
  size_t AuthoredCount() const;
};
struct Control : Component, IDownHandler, IUpHandler {
  bool Interactable = true;
  bool IsInteractable() const;  // and all groups above
  Ref<Graphic> Target;
  std::string Transition = "Color";  // values; the sprites by "Highlighted", "Pressed", "Selected", "Disabled"
  std::map<std::string, Ref<Sprite>> Sprites;
};
struct Button : Control, IClickHandler, ISubmitHandler {
  AuthoredEvent<> Clicked;
};
struct Toggle : Control, IClickHandler, ISubmitHandler {
  bool IsOn() const;
  void SetIsOn(bool isOn, bool isSilent = false);
  Ref<struct ToggleGroup> Group;
  AuthoredEvent<bool> Changed;
};
struct ToggleGroup : Component {
  bool AllowsNone = false;
  bool AnyOn() const;
  void AllOff();
};
struct Slider : Control, IDragHandler {
  float Min() const, Max() const, Value() const, Normalized() const;
  void SetMin(float min), SetMax(float max), SetValue(float value, bool isSilent = false),
      SetNormalized(float f);  // clamp the value
  bool IsWhole = false;
  AuthoredEvent<float> Changed;
};
struct DropDown : Control, IClickHandler, ISelectHandler {
  int32_t Value() const;
  void SetValue(int32_t value, bool isSilent = false);
  std::vector<std::string> Options;
  Ref<Label> Caption;
  AuthoredEvent<int32_t> Changed;
  virtual Ref<SceneObject> CreateBlocker(Canvas& root);
  void Show(), Hide();  // closing selects the control again: its Select handler reads the choice
};
struct TextInput : Control, IClickHandler {
  std::string Text() const;
  void SetText(std::string text, bool isSilent = false);
  int32_t CharacterLimit = 0;                                                         // 0: none; UTF-16 units
  std::vector<Callback<char32_t(const std::string&, int32_t, char32_t)>> Validators;  // in turn; 0 rejects
  AuthoredEvent<const std::string&> Changed, Ended, Submitted;
  void Activate();                                       // opens the keyboard
  void Type(std::string_view text, bool submit = true);  // as the player does
};

}  // namespace Engine
