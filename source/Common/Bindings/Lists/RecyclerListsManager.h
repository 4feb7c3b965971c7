#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/ui/UiRect.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

class RecyclerListBinding;

// Arranges several vertical recycling lists below each other in one scroll view. Each list has a scroll view of its own
// without content, which only gives the size of the visible part. So the manager passes the scroll position to the
// lists. Their contents are anchored to the upper edge.
class RecyclerListsManager : public Engine::Component {
 public:
  void HandleDisable() override;
  void RefreshRecyclerLists();  // whenever their elements have changed
  void OnUpdate(Engine::Vector2 delta);

 private:
  struct RecyclerListData {  // as laid out; zero without elements
    Engine::Vector2 Position, Size;
  };
  void GetRecyclerLists();
  void SetInitialData();
  void CacheSizeValues(float height);
  void RefreshElements();
  bool IsOutOfContext(const RecyclerListData& list, float scrolled, float normalizedPosition) const;

  Engine::Ref<Engine::ScrollView> _scrollRect;
  Engine::Ref<Engine::UiRect> _recyclerListsParent;  // null: that of the first list
  bool _disableListWhenOutOfContext = false;         // switches off lists far out of view, when there are more than two
  float _outOfContextOffset = 0.1f;                  // how far, in scrolling lengths of the list

  std::vector<Engine::Ref<RecyclerListBinding>> _recyclerLists;
  std::vector<RecyclerListData> _recyclerListsData;
  float _recyclerListsHeight = 0;
  float _viewportSize = 0;
  int32_t _validListsCount = 0;  // with elements
  DESCRIBED(RecyclerListsManager)
};

}  // namespace Quib
