#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Engine {
struct ScrollView;
}

namespace Quib {

struct CollectionReordered;

// The list of the player's characters, and of those that can still be unlocked.
class CollectionViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> CharacterDataBinding;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void HandleLateFrame() override;

 private:
  void UpdateItems();
  void HandleReordered(const CollectionReordered&);
  void HandleAfterViewStateChange(const std::string& previous, const std::string& current, int32_t layer,
                                  const Engine::Any& context);
  void OnScrollRectValueChanged(Engine::Vector2 position);
  void TrackLoad() const;
  void TrackScroll() const;

  Engine::Ref<Engine::ScrollView> _scrollRect;
  bool _isOutdated = false;                 // the list is refilled, at most once per frame
  bool _shouldKeepPosition = false;         // false: the list starts at its top
  float _scrollPosition = 0, _deepest = 0;  // from 0, the top, to 1
  DESCRIBED(CollectionViewModel)
};

}  // namespace Quib
