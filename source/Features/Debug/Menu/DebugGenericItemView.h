#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Engine {
struct Slider;
struct TextInput;
struct Toggle;
}  // namespace Engine

namespace Quib {

enum class GameItemType : int32_t;

ENUM(EGenericItemType, InboxMessage = 0, AllMaterials = 1, StatBoost = 2, LoginCalendar = 3, AllCalendars = 4,
     SumHoursDebug = 5, SumMinutesDebug = 6);

// What the rows for one type of items show: a range of amounts, a checkbox.
struct DebugGenericItemType {
  Quib::GameItemType GameItemType = {};
  int32_t DesiredAmount = 0, RangeMax = 0, RangeMin = 0;
  bool IsRange = false, HasCheckbox = false;
  bool IsImmediate = false;  // requests the level itself, without the experience for it
  RECORD(DebugGenericItemType)
};
struct StatBoostDebugContext {
  std::string GroupId, CategoryId;
};

// A row of the developers' menu: a thing, and the amount of it to request.
class BaseDebugGenericItemView : public ViewModel {
 public:
  PropertyBinding<std::string> LabelText, RequestButtonText;

  virtual std::string Id() const = 0;
  int32_t Amount() const { return _amount; }

  void Filter(const std::string& filter);  // shows it if its id or title holds that text
  void Show() { Owner().SetActive(true); }
  void Hide() { Owner().SetActive(false); }
  void SetButtonText(const std::string& text) { RequestButtonText = text; }
  void UpdateText();                                      // called when the slider has moved
  void ManualSetRequiredAmount(const std::string& text);  // typed by the developer; may lie beyond the slider's ends
  void CheckboxClick();                                   // while the checkbox is on, popups close by themselves

 protected:
  void Initialize(const DebugGenericItemType& options, Engine::Ref<Engine::SceneObject> container);

 private:
  int32_t _amount = 0;
  Engine::Ref<Engine::Slider> _slider;
  Engine::Ref<Engine::Toggle> _toggle;
  Engine::Ref<Engine::TextInput> _input;
  DESCRIBED(BaseDebugGenericItemView)
};

// A row for what isn't in the catalogue: inbox messages, days, boosts, time.
class DebugGenericItemView : public BaseDebugGenericItemView {
 public:
  EGenericItemType Type = EGenericItemType::InboxMessage;
  Engine::Any Context;  // what the row is about, if its id isn't enough

  std::string Id() const override { return _id; }
  // If `buttonText` is empty, the button shows the amount.
  void Initialize(EGenericItemType type, const std::string& id, const std::string& labelText,
                  const DebugGenericItemType& options, Engine::Ref<Engine::SceneObject> container,
                  Engine::Any context = {}, const std::string& buttonText = "");

 private:
  std::string _id;
  DESCRIBED(DebugGenericItemView)
};

class DebugGenericGameItemView : public BaseDebugGenericItemView {
 public:
  PropertyBinding<std::shared_ptr<GIModel>> Item;
  PropertyBinding<std::shared_ptr<GIModel>> Pictured;  // for a promotion: the character that it promotes
  bool IsImmediate = false;

  std::string Id() const override { return Item.Value() ? Item.Value()->Id() : ""; }
  bool IsSharedModel() const;  // other players can see such an item, too
  void Initialize(const std::shared_ptr<GIModel>& item, const DebugGenericItemType& options,
                  Engine::Ref<Engine::SceneObject> container);
  DESCRIBED(DebugGenericGameItemView)
};

// On a row's button: names the row to which the button belongs.
struct DebugButtonBinding : Engine::Component {
  Engine::Ref<BaseDebugGenericItemView> View;
  DESCRIBED(DebugButtonBinding)
};

}  // namespace Quib
