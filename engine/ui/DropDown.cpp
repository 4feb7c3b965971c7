#include "engine/ui/Controls.h"

#include <algorithm>

namespace Engine {

DESCRIBE(DropDown, Control, Options, Caption, List, ItemCaption, Changed, Show, Hide);
PROPERTIES(DropDown, Value);

// One of the visible options.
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
  if (!Options.empty() && !IsBeingLoaded()) value = std::clamp(value, 0, int32_t(Options.size()) - 1);
  const bool isChange = std::exchange(_value, value) != value;
  ShowChoice();
  if (isChange && !isSilent && !IsBeingLoaded()) Changed.Raise(value);
}

void DropDown::HandleLoaded() { SetValue(_value, true); }
void DropDown::HandleFrame() { ShowChoice(); }  // code may change Options at any time

void DropDown::ShowChoice() {
  if (!Caption) return;
  const bool isKnown = _value >= 0 && size_t(_value) < Options.size();
  if (Caption->Text != (isKnown ? Options[size_t(_value)] : "")) Caption->Text = isKnown ? Options[size_t(_value)] : "";
}

void DropDown::HandleClick(PointerEvent& event) {
  if (!Accepts(event)) return;
  if (_isShown) {
    Hide();
  } else {
    Show();
  }
}

static constexpr int32_t _listOrder = 30000;  // above everything else on a screen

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
    _made.push_back(row);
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
  // The sample row is the control that contains the caption.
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

}  // namespace Engine
