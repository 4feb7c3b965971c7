#pragma once

#include "framework/Pools/PoolableList.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/BattleView/Hud/StatsTooltipItemViewModel.h"

namespace Engine {
struct UiRect;
}

namespace Quib {

struct ClearStatsToolTipMessage;
struct LocalizationCharacterAttributes;
struct ShowStatsTooltipMessage;

// The containers of the lines: one for helpful buffs, one for harmful ones.
struct BuffTextListLayout {
  Engine::Ref<Engine::SceneObject> Parent, PositiveParent, NegativeParent;
  Engine::Ref<Engine::SceneObject> Separator;  // between the two places; may be missing
  Engine::Vector2 Size;
  RECORD(BuffTextListLayout)
};

// The balloon beside a fighter's bar that describes a row of buffs while the player holds it. The lines stand below
// each other. If there are too many, helpful and harmful buffs get a column each.
class StatsTooltipViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void OnHide() override;

 private:
  void Show(const ShowStatsTooltipMessage& message);
  void Hide(const ClearStatsToolTipMessage&) { Close(); }
  void Close();
  void Point(bool left, bool right);  // towards the side of the target; neither: closes the balloon
  void Fill(StatsTooltipItemViewModel& row, const std::shared_ptr<BuffData>& buff,
            const LocalizationCharacterAttributes& owner);
  void UseLayout(const BuffTextListLayout& layout);
  Engine::Routine Place(Engine::Ref<Engine::SceneObject> target);
  void PlaceBeside(const Engine::SceneObject& target);

  Morvent::PoolableList<StatsTooltipItemViewModel> _rows;
  Engine::Ref<Engine::UiRect> BalloonRectTransform;  // as high as its lines
  BuffTextListLayout VerticalLBuffsLayout, HorizontalBuffsLayout;
  float HorizontalOffsetAdjust = 0;  // from the target
  // Named after the side on which the target stands.
  std::string AnimationKeyLeft = "display_left", AnimationKeyRight = "display_right";
  std::string PositiveBuffTextColor = "#00FF00", NegativeBuffTextColor = "#FF0000";

  const BuffTextListLayout* _layout = nullptr;
  bool _hasPositive = false, _hasNegative = false;
  Engine::RoutineHandle _placing;
  DESCRIBED(StatsTooltipViewModel)
};

}  // namespace Quib
