/*
 * Builds scenes with one recycler list, and reads and scrolls them for the tests. LoadList ties
 * the list to a property of ListViewModel, which a test then sets through Screen. The elements
 * count their calls in Bound and Hidden, which are static and start from 0 after each LoadList,
 * whereas WhenBound is left as it is. Seen tells what the window shows, and ScrollThrough runs a
 * check after every step.
 */
#pragma once

#include <gtest/gtest.h>

#include <numeric>

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"
#include "source/Common/ViewModels/BindingTemplateItem.h"
#include "source/Common/ViewModels/Unused/RecyclableElementViewModel.h"
#include "tests/support/TestScene.h"

namespace RecyclerListTestWorld {

struct ElementViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    Index = int32_t(data.ToInt());
    ++Bound;
    // Emptied before the call, so a callback that causes more elements to be bound isn't called
    // for them.
    if (const auto callback = std::exchange(WhenBound, nullptr)) callback(Index);
  }
  void OnHide() override { ++Hidden; }
  int32_t Index = -1;
  static inline int32_t Bound = 0, Hidden = 0;
  static inline std::function<void(int32_t)> WhenBound;  // called once, by the next element that gets data
  DESCRIBED(ElementViewModel)
};

struct ListViewModel : Quib::ViewModel {
  Quib::PropertyBinding<std::vector<int32_t>> Numbers;
  Quib::PropertyBinding<std::shared_ptr<Quib::RecyclerContext>> Context;
  Quib::PropertyBinding<Quib::BindingTemplateItem<Engine::Any>> Chosen;
  DESCRIBED(ListViewModel)
};

inline std::vector<int32_t> Numbers(int32_t count) {
  std::vector<int32_t> numbers(static_cast<size_t>(count));
  std::iota(numbers.begin(), numbers.end(), 0);
  return numbers;
}

// A window of 500 by 600 pixels onto a list of one of three templates.
struct RecyclerListTest : testing::Test, TestScene {
  static constexpr Engine::Vector2 Window{500, 600};

  // Settings follow a comma in the JSON, so they begin with a name, not with a comma. The three
  // templates are inactive and differ in size; the last fills the whole window.
  void LoadList(const std::string& property, const std::string& settings) {
    const auto element = [](const char* name, const char* size) {
      return std::string(R"({ "name": ")") + name + R"(", "active": false, "ElementViewModel": {}, "UiRect": {
        "SizeDelta": )" +
             size + " } }";
    };
    App.reset();
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "List", "ListViewModel": {},
      "UiRect": { "SizeDelta": [500, 600] }, "ScrollView": { "Content": "#Content" },
      "RecyclerListBinding": { "_bindingProperty": ")" +
         property + R"(", "_scrollRect": "#List", "_elementTemplateArray": ["#Low", "#High", "#Huge"], )" + settings +
         R"( }, "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1],
        "Pivot": [0, 1] }, "children": [ )" +
         element("Low", "[140, 37]") + ", " + element("High", "[90, 130]") + ", " + element("Huge", "[500, 600]") +
         "] } ] } ] }");
    App->Frame();
    ElementViewModel::Bound = ElementViewModel::Hidden = 0;
  }
  static ListViewModel& Screen() { return Find<ListViewModel>("List"); }
  static Quib::RecyclerListBinding& List() { return Find<Quib::RecyclerListBinding>("List"); }
  static Engine::ScrollView& View() { return Find<Engine::ScrollView>("List"); }
  static std::vector<ElementViewModel*> Elements() {  // hidden ones too
    auto all = Object("Content").FindAllBelow<ElementViewModel>(true);
    // An index below 0 means that no data has arrived, which leaves out the templates.
    std::erase_if(all, [](ElementViewModel* element) { return element->Index < 0; });
    return all;
  }
  static std::string NameOf(const ElementViewModel* element) { return element->Owner().Name; }
  // All visible elements, with their positions relative to the window's upper left corner.
  static std::map<int32_t, Engine::Vector2> Seen() {
    const auto window = View().GetRect().WorldCorners();
    std::map<int32_t, Engine::Vector2> seen;
    for (const ElementViewModel* element : Elements()) {
      if (!element->Owner().IsActiveInScene()) continue;
      const auto corners = element->Owner().Find<Engine::UiRect>()->WorldCorners();
      // Corner 0 is the lower left and corner 2 the upper right. An overlap of up to one pixel
      // counts as outside, so rounding at the edges doesn't matter.
      const bool isOutside = corners[2].X <= window[0].X + 1 || corners[0].X >= window[2].X - 1 ||
                             corners[2].Y <= window[0].Y + 1 || corners[0].Y >= window[2].Y - 1;
      if (isOutside) continue;
      // No item may be on the screen twice.
      EXPECT_FALSE(seen.contains(element->Index));
      seen[element->Index] = {corners[1].X - window[1].X, window[1].Y - corners[1].Y};
    }
    return seen;
  }
  static float Scrolled() {
    const Engine::Vector2 position = Find<Engine::UiRect>("Content").AnchoredPosition;
    // A column scrolls to a positive Y and a row to a negative X, so {0, 300} and {-300, 0} both
    // give 300.
    return List().GetNormalizedPosition() == 0 ? 0 : std::max(position.Y, -position.X);
  }
  // Scrolls through the whole list and back, in steps from one pixel to several windows.
  template <class F>
  void ScrollThrough(F check, const std::vector<float>& steps = {1, 7, 36, 333, 599, 1201, 77}) {
    const bool isVertical = View().IsVertical;
    for (const float direction : {1.0f, -1.0f}) {
      size_t step = 0;
      // Starts at 0 on the way forward and at 1 on the way back, and ends once a step has left
      // this range.
      for (float place = direction < 0; place >= 0 && place <= 1;) {
        const Engine::UiRect& content = Find<Engine::UiRect>("Content");
        const float hidden = isVertical ? content.Size().Y - Window.Y : content.Size().X - Window.X;
        // Turns pixels into a part of the hidden length: with a content of 3000 by a window of
        // 600, 36 pixels are 0.015. The size is read anew for each step, as it may change, and
        // must exceed the window.
        place += direction * steps[step++ % steps.size()] / hidden;
        // The last step overshoots, and the limit makes sure that the very end is checked as well.
        const float limited = std::clamp(place, 0.0f, 1.0f);
        View().SetPlace(isVertical ? Engine::Vector2{0, 1 - limited} : Engine::Vector2{limited, 1});
        App->Frame();
        check();
        if (HasFailure()) FAIL() << "at " << place;
      }
    }
  }
};

}  // namespace RecyclerListTestWorld
