#include "source/Common/Bindings/Lists/RecyclerListsManager.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/ScrollView.h"
#include "source/Common/Bindings/Lists/RecyclerListBinding.h"
#include "source/Common/Util/MathUtils.h"

namespace Quib {

DESCRIBE(RecyclerListsManager, Engine::Component, _scrollRect, _recyclerListsParent, _disableListWhenOutOfContext,
         _outOfContextOffset, RefreshRecyclerLists);

void RecyclerListsManager::HandleDisable() {
  if (_scrollRect) _scrollRect->Changed.Remove(Engine::Bind<&RecyclerListsManager::OnUpdate>(this));
  _recyclerLists.clear();
  _recyclerListsData.clear();
  _recyclerListsHeight = _viewportSize = 0;
}

void RecyclerListsManager::RefreshRecyclerLists() {
  GetRecyclerLists();
  SetInitialData();
  if (!_scrollRect) return;
  _scrollRect->Changed.Remove(Engine::Bind<&RecyclerListsManager::OnUpdate>(this));
  _scrollRect->Changed.Add(Engine::Bind<&RecyclerListsManager::OnUpdate>(this));
  RefreshElements();  // the view may already be scrolled
}

void RecyclerListsManager::GetRecyclerLists() {
  _recyclerLists.clear();
  for (auto* list : Owner().FindAllBelow<RecyclerListBinding>(true)) _recyclerLists.emplace_back(list);
  _recyclerListsData.assign(_recyclerLists.size(), {});
}

// ---- Laying them out

void RecyclerListsManager::SetInitialData() {
  _validListsCount = 0;
  if (_recyclerLists.empty()) return;
  if (!_recyclerListsParent) {
    const Engine::Ref<Engine::SceneObject> parent = _recyclerLists[0]->Owner().Parent();
    if (parent) _recyclerListsParent = parent->Find<Engine::UiRect>();
  }
  if (!_recyclerListsParent) return;
  float height = 0;
  for (const auto& list : _recyclerLists) {
    if (list->GetElementsCount() == 0) {
      list->Owner().SetActive(false);
      continue;
    }
    Engine::UiRect& content = *list->GetContentRectTransform();
    content.AnchoredPosition.Y = -height;
    if (content.AnchorMin.X != content.AnchorMax.X) {  // a margin on the right, whatever sign the data gives it
      const Engine::Vector2 corner = content.OffsetMax();
      content.SetOffsetMax({-std::abs(corner.X), corner.Y});
    }
    height += content.Size().Y;
    ++_validListsCount;
  }
  CacheSizeValues(height);
}

void RecyclerListsManager::CacheSizeValues(float height) {
  _recyclerListsHeight = height;
  _recyclerListsParent->SetSize(1, height);
  if (_scrollRect) _viewportSize = (_scrollRect->Viewport ? *_scrollRect->Viewport : _scrollRect->GetRect()).Size().Y;
  for (size_t i = 0; i < _recyclerLists.size(); ++i) {
    if (_recyclerLists[i]->GetElementsCount() == 0) continue;
    const Engine::UiRect& content = *_recyclerLists[i]->GetContentRectTransform();
    const Engine::Vector3 position = content.Owner().LocalPosition();
    _recyclerListsData[i] = {{position.X, position.Y}, content.Size()};
  }
}

// ---- Scrolling

void RecyclerListsManager::OnUpdate(Engine::Vector2) { RefreshElements(); }

void RecyclerListsManager::RefreshElements() {
  // If the lists have become shorter, the view is beyond their new end until it has scrolled back.
  const float place = std::clamp(_scrollRect->Place().Y, 0.0f, 1.0f);
  const float scrolled = (1 - place) * std::max(_recyclerListsHeight - _viewportSize, 0.0f);
  for (size_t i = 0; i < _recyclerLists.size(); ++i) {
    const Engine::Ref<RecyclerListBinding> list = _recyclerLists[i];
    const RecyclerListData& data = _recyclerListsData[i];
    if (!list || data.Size.Y == 0) continue;
    const float top = std::abs(data.Position.Y);
    const float bottom = top + data.Size.Y - _viewportSize;
    const float normalizedPosition = MathUtils::InverseLerpUnclamped(top, bottom, scrolled);
    const bool isOut = IsOutOfContext(data, scrolled, normalizedPosition);
    list->Owner().SetActive(!isOut);
    if (!isOut) list->OnUpdate(normalizedPosition);
  }
}

// A list of about the view's height has hardly a way to scroll, and would count as far away while it can be seen.
bool RecyclerListsManager::IsOutOfContext(const RecyclerListData& list, float scrolled,
                                          float normalizedPosition) const {
  if (!_disableListWhenOutOfContext || _validListsCount <= 2) return false;
  const float top = std::abs(list.Position.Y);
  if (top < scrolled + _viewportSize && top + list.Size.Y > scrolled) return false;
  return normalizedPosition < -_outOfContextOffset || normalizedPosition > 1 + _outOfContextOffset;
}

}  // namespace Quib
