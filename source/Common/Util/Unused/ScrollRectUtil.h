#pragma once

#include <algorithm>

#include "engine/ui/ScrollView.h"
#include "source/Common/Util/IScrollRectTarget.h"

namespace Quib {

struct ScrollRectUtil {
  // Brings the item that shows `target` to the start of a horizontal list; one in the first half of the view is near
  // enough. T: the class of the items.
  template <std::derived_from<Engine::Component> T>
    requires std::derived_from<T, IScrollRectTarget>
  static Engine::Routine ScrollToTarget(Engine::Any target, Engine::Ref<Engine::ScrollView> scrollRect) {
    co_await Engine::EndOfFrame();
    co_await Engine::EndOfFrame();  // by then the list has made its items and placed them
    if (!scrollRect) co_return;
    std::vector<T*> items = scrollRect->Owner().template FindAllBelow<T>(true);
    auto item = std::ranges::find_if(items, [&](const T* item) { return item->IsTarget(target); });
    if (item == items.end()) co_return;
    Engine::Vector3 place = (*item)->Owner().LocalPosition();
    if (place.X > scrollRect->GetRect().Size().X / 2) {
      scrollRect->Content->Owner().SetLocalPosition(-place);
    } else {
      scrollRect->SetPlace({0, scrollRect->Place().Y});
    }
  }
};

}  // namespace Quib
