#include "source/Features/Rewards/Tooltips/Unused/ShowRectInfo.h"

namespace Quib {

DESCRIBE(ShowRectInfo, Engine::UiComponent, Rect, AnchoredPosition, SizeDelta, AnchoredPosition3D, Position,
         LocalPosition, WorldCorners, LocalCorners);

void ShowRectInfo::HandleFrame() {
  const Engine::UiRect& rect = GetRect();
  Rect = rect.Local();
  AnchoredPosition = rect.AnchoredPosition;
  SizeDelta = rect.SizeDelta;
  AnchoredPosition3D = {AnchoredPosition.X, AnchoredPosition.Y, rect.Depth};
  Position = Owner().Position();
  LocalPosition = Owner().LocalPosition();
  const auto world = rect.WorldCorners(), local = rect.Corners();
  WorldCorners.assign(world.begin(), world.end());
  LocalCorners.assign(local.begin(), local.end());
}

}  // namespace Quib
