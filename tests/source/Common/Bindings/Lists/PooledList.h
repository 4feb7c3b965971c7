/*
 * Builds scenes with a pooled list and reads back what the list does with its views. LoadList
 * composes the scene, and Set assigns to ItemsViewModel::Items, to which the binding is tied. The
 * binding then calls the item view models, which append each call to _reported, while Shown and
 * Places read the outcome from the children of the content. LoadList clears _reported, but
 * AreAlike and WhenBound are static and outlive a scene, so a test that sets AreAlike has to set
 * it back.
 */
#pragma once

#include <gtest/gtest.h>

#include <numeric>

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/Lists/FixedScrollScrollableVerticalStrategy.h"
#include "source/Common/Bindings/Lists/Unused/IndexCenteredPooledScrollableBinding.h"
#include "source/Common/Bindings/Lists/Unused/RowContainerViewModel.h"
#include "source/Common/Bindings/QuibScrollRect.h"
#include "tests/support/TestScene.h"

namespace PooledListTestWorld {

inline std::string _reported;  // the calls to the items, in their order

struct ItemViewModel : Quib::ViewModel {
  void SetData(const Engine::Any& data) override {
    Index = int32_t(data.ToInt(-1));
    // Item 13 fails after it has taken its index, but before it gets a size or reports its data.
    if (Index == 13) throw Engine::Error("unlucky");
    // Neighbours differ in length, so a wrong offset shows: item 100 gets 60 + 3700 % 60 = 100
    // pixels, item 101 gets 77. Tests repeat this formula to find where an item ends, so change it
    // in all places.
    const float length = AreAlike ? 100 : 60 + float(Index * 37 % 60);  // 60 to 119
    Owner().Find<Engine::UiRect>()->SizeDelta = {length, length};
    Note("data");
    // The callback is taken out before the call. It may set a new list, whose items get their data
    // without calling it again.
    if (const auto callback = std::exchange(WhenBound, nullptr)) callback();
  }
  void OnShow() override { Note("show"); }
  void OnHide() override { Note("hide"); }
  void Note(const char* what) const { _reported += what + std::to_string(Index) + " "; }
  int32_t Index = -1;
  static inline bool AreAlike = false;
  static inline std::function<void()> WhenBound;  // called once, by the next item that gets data
  DESCRIBED(ItemViewModel)
};

struct ItemsBinding : Quib::PooledScrollableBinding<ItemViewModel, int32_t> {
  void SetCanResetScrollRect(bool canReset) { _strategy->SetCanResetScrollRect(canReset); }
  DESCRIBED(ItemsBinding)
};

struct CenteredBinding : Quib::IndexCenteredPooledScrollableBinding<ItemViewModel, int32_t> {
  DESCRIBED(CenteredBinding)
};

struct StayingBinding : Quib::PooledScrollableBinding<ItemViewModel, int32_t> {
  // The strategy is vertical whatever orientation the settings name, so this binding suits columns
  // only.
  Engine::Owned<Quib::BasePooledScrollableBindingStrategy> InstantiateStrategy() override {
    return Engine::MakeOwned<Quib::FixedScrollScrollableVerticalStrategy>();
  }
  DESCRIBED(StayingBinding)
};

struct ItemsViewModel : Quib::ViewModel {
  Quib::PropertyBinding<Engine::Any> Items;  // a list, one more item, or a list with an index
  DESCRIBED(ItemsViewModel)
};

struct PairViewModel : Quib::RowContainerViewModel<int32_t> {
  DESCRIBED(PairViewModel)
};

// Both ends are included. With last one below first the list is empty, as in Numbers(100, 99); a
// lower last would turn into a huge size.
inline std::vector<int32_t> Numbers(int32_t first, int32_t last) {
  std::vector<int32_t> numbers(static_cast<size_t>(last - first + 1));
  std::iota(numbers.begin(), numbers.end(), first);
  return numbers;
}

// A window of 500 by 500 pixels.
struct PooledListTest : testing::Test, TestScene {
  // The texts are pasted into the JSON, so each must begin with a comma unless it is empty.
  // Settings go into the binding after its defaults, beside adds objects next to the list, and
  // fixed adds objects next to the template in the content.
  void LoadList(const std::string& binding, const std::string& settings, bool isRow = false,
                const std::string& beside = "", const std::string& fixed = "") {
    App.reset();
    Load(R"({ "name": "Canvas", "Canvas": {}, "children": [ { "name": "Events", "EventSystem": {} },
      { "name": "List", "ItemsViewModel": {}, "UiRect": { "SizeDelta": [500, 500] }, "Image": {},
      "QuibScrollRect": { "Content": "#Content", "IsVertical": )" +
         std::string(isRow ? "false" : "true") + R"(, "IsHorizontal": )" + (isRow ? "true" : "false") + R"( }, ")" +
         binding + R"(": { "_bindingProperty": "Items", "ViewModelTemplate": "#Item", "MaximumItemsActive": 14)" +
         settings + R"( }, "children": [ { "name": "Content", "UiRect": { "AnchorMin": [0, 1], "AnchorMax": [0, 1],
        "Pivot": [0, 1] }, "LineGroup": { "IsVertical": )" +
         (isRow ? "false" : "true") + R"(, "Spacing": [7, 7], "ExpandsWidth": false, "ExpandsHeight": false },
        "SizeFitter": { "FitsWidth": true, "FitsHeight": true },
        "children": [ { "name": "Item", "ItemViewModel": {}, "UiRect": { "SizeDelta": [100, 100] } })" +
         fixed + "] } ] } " + beside + "] }");
    App->Frame();
    _reported.clear();
  }
  void Set(Engine::Any value) {
    Find<ItemsViewModel>("List").Items = std::move(value);
    App->Frames(6);  // the layout is finished, and the list is at its end if it starts there
  }
  static Quib::QuibScrollRect& View() { return Find<Quib::QuibScrollRect>("List"); }
  static Engine::UiRect& Content() { return Find<Engine::UiRect>("Content"); }
  // Counts all active views, also those outside the window, so 14 views from the start give
  // "100-113". Every active child must have an ItemViewModel, which rules out rows with active
  // fixed objects.
  static std::string Shown() {  // "3-9", in the order of the children
    std::vector<int32_t> shown;
    for (auto* child : Content().Owner().Children()) {
      if (child->IsActive()) shown.push_back(child->Find<ItemViewModel>()->Index);
    }
    for (size_t i = 1; i < shown.size(); ++i) {
      if (shown[i] != shown[i - 1] + 1) return "disorder";
    }
    return shown.empty() ? "" : std::to_string(shown.front()) + "-" + std::to_string(shown.back());
  }
  static std::map<int32_t, Engine::Vector2> Places() {  // upper left corners, from that of the window
    const Engine::Vector3 window = View().GetRect().WorldCorners()[1];
    std::map<int32_t, Engine::Vector2> places;
    for (auto* item : Content().Owner().FindAllBelow<ItemViewModel>()) {
      const Engine::Vector3 corner = item->Owner().Find<Engine::UiRect>()->WorldCorners()[1];
      // Y is turned round to grow downwards, like the list: an item that begins 20 pixels above
      // the window has Y -20.
      places[item->Index] = {corner.X - window.X, window.Y - corner.Y};
    }
    return places;
  }
};

}  // namespace PooledListTestWorld
