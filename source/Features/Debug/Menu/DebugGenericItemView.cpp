/*
 * Keeps one row of the developers' menu in step with its controls. The derived Initialize methods
 * first store what the row stands for and then call the base one, which sets up the slider,
 * checkbox and input field. From then on the slider leads: a typed amount goes into the slider,
 * and UpdateText copies the slider's value to the stored amount, the button and the input field.
 * Filter reads the id and the label, so a row must be initialized before it can be found.
 */
#include "source/Features/Debug/Menu/DebugGenericItemView.h"

#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Screens/SkipPopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DebugGenericItemType, void, GameItemType, DesiredAmount, RangeMax, RangeMin, IsRange, HasCheckbox,
         IsImmediate);
DESCRIBE(BaseDebugGenericItemView, ViewModel, LabelText, RequestButtonText, _slider, _toggle, _input, UpdateText,
         ManualSetRequiredAmount, CheckboxClick);
DESCRIBE(DebugGenericItemView, BaseDebugGenericItemView);
DESCRIBE(DebugGenericGameItemView, BaseDebugGenericItemView, Item, Pictured);
DESCRIBE(DebugButtonBinding, Engine::Component, View);

// ---- Any row

void BaseDebugGenericItemView::Initialize(const DebugGenericItemType& options,
                                          Engine::Ref<Engine::SceneObject> container) {
  Owner().SetParent(container, false);
  _amount = options.DesiredAmount;
  if (_toggle) _toggle->Owner().SetActive(options.HasCheckbox);
  if (_input) _input->Owner().SetActive(options.IsRange);
  // A row without a slider keeps DesiredAmount as its amount, and its button text isn't set here.
  if (!_slider) return;
  _slider->Owner().SetActive(options.IsRange);
  _slider->SetMax(float(options.RangeMax));
  _slider->SetMin(float(options.RangeMin));
  _slider->SetValue(float(options.DesiredAmount));
  UpdateText();
}

void BaseDebugGenericItemView::UpdateText() {
  // The cast drops a fraction towards zero: 7.9 becomes 7, and -7.9 becomes -7.
  _amount = int32_t(_slider->Value());
  RequestButtonText = std::to_string(_amount);
  if (_input) _input->SetText(RequestButtonText, true);
}

void BaseDebugGenericItemView::ManualSetRequiredAmount(const std::string& text) {
  int32_t amount = 0;
  Battle::ReadInteger(text, amount);  // 0 if the text is no number
  Engine::Log::Info("Setting desired amount to " + std::to_string(amount));
  // The range only widens here. With ends of 1 and 600, typing 900 moves the upper end to 900, and
  // typing a word, which counts as 0, moves the lower end to 0.
  _slider->SetMax(std::max(_slider->Max(), float(amount)));
  _slider->SetMin(std::min(_slider->Min(), float(amount)));
  _slider->SetValue(float(amount));
  UpdateText();
}

// The flag belongs to SkipPopup and not to the row, so it keeps its value when the row is hidden.
void BaseDebugGenericItemView::CheckboxClick() { SkipPopup::SkipPopups = _toggle->IsOn(); }

void BaseDebugGenericItemView::Filter(const std::string& filter) {
  // The label of a catalogue item comes from TitleOf, so this also searches its catalogue name.
  Owner().SetActive(StringUtils::Contains(Id(), filter) || StringUtils::Contains(LabelText.Value(), filter, true));
}

// ---- Types of rows

void DebugGenericItemView::Initialize(EGenericItemType type, const std::string& id, const std::string& labelText,
                                      const DebugGenericItemType& options, Engine::Ref<Engine::SceneObject> container,
                                      Engine::Any context, const std::string& buttonText) {
  Type = type;
  _id = id;
  Context = std::move(context);
  LabelText = labelText;
  BaseDebugGenericItemView::Initialize(options, container);
  // Must follow the base call, whose UpdateText writes the amount on the button. The next move of
  // the slider replaces this text with the amount again.
  if (!buttonText.empty()) SetButtonText(buttonText);
}

// A row whose item isn't set gives false.
bool DebugGenericGameItemView::IsSharedModel() const {
  return Item.Value() && Item.Value()->Type() == GameItemType::Crate;
}

// The name in the catalogue, in small print, above the name that players see.
static std::string TitleOf(const GIModel& item) {
  const std::string key = item.Name() + "_name";
  std::string title = Localized(key);
  // A result equal to the key counts as a missing translation. For an item named x, this tries
  // x_name first and then x.
  if (title == key) title = Localized(item.Name());
  return "<size=16><color=#8A93B5>(" + item.Name() + ")</color></size>\n" + title;
}

void DebugGenericGameItemView::Initialize(const std::shared_ptr<GIModel>& item, const DebugGenericItemType& options,
                                          Engine::Ref<Engine::SceneObject> container) {
  // The item must not be null, since TitleOf dereferences it. The cast gives null for whatever
  // isn't a promotion, and the row then pictures the item itself.
  const auto* promotion = dynamic_cast<const GICharacterPromotion*>(item.get());
  Item = item;
  Pictured = promotion ? The<GameItemFacade>()->GetModelById(promotion->CharacterId()) : item;
  IsImmediate = options.IsImmediate;
  LabelText = TitleOf(*item);
  BaseDebugGenericItemView::Initialize(options, container);
}

}  // namespace Quib
