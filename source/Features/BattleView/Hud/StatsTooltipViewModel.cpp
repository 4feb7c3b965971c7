#include "source/Features/BattleView/Hud/StatsTooltipViewModel.h"

#include "engine/animation/Animator.h"
#include "engine/ui/UiRect.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Hud/BuffData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BuffTextListLayout, void, Parent, PositiveParent, NegativeParent, Separator, Size);
DESCRIBE(StatsTooltipViewModel, ViewModel, _rows, BalloonRectTransform, VerticalLBuffsLayout, HorizontalBuffsLayout,
         HorizontalOffsetAdjust, AnimationKeyLeft, AnimationKeyRight, PositiveBuffTextColor, NegativeBuffTextColor);

void StatsTooltipViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&StatsTooltipViewModel::Show, &StatsTooltipViewModel::Hide>(this);
}

void StatsTooltipViewModel::OnHide() {
  Close();
  ViewModel::OnHide();
}

// ---- The texts

struct BuffTexts {
  std::string Name, Description;
  bool Helps = true;  // the buff helps its fighter
};

static BuffTexts TextsOf(const BuffData& buff, const LocalizationCharacterAttributes& owner) {
  switch (buff.Kind) {
    case EBuffKind::Boss:
    case EBuffKind::Special:
      return {GetSkillName(buff.SkillId, buff.SkillVersion),
              GetSkillDescription(buff.SkillId, buff.SkillVersion, owner)};
    case EBuffKind::Personality:
      return {GetSkillTypeDescription(buff.RelatedSkill->SkillType),
              GetSkillDescription(buff.RelatedSkill->Name, buff.RelatedSkill->SkillVersion, owner),
              buff.PersonalityBuffType == Battle::EPersonalityBuffType::Friendship};
    case EBuffKind::StatusEffect:
      return {GetLocalizedStatusEffectName(buff.StatusEffectType),
              GetLocalizedStatusEffectDescription(buff.StatusEffectType, buff.Count()),
              buff.BuffPolarity == Battle::EBuffPolarity::Buff};
    case EBuffKind::Assist:
      break;
  }
  return {};
}

void StatsTooltipViewModel::Show(const ShowStatsTooltipMessage& message) {
  Close();
  auto shownBuffs = message.BuffData;
  std::erase_if(shownBuffs, [](const auto& buff) { return buff->Kind == EBuffKind::Assist; });
  if (shownBuffs.empty() || !message.Target) return;
  LocalizationCharacterAttributes owner;
  const auto characters = The<CharacterFacade>();
  const auto character = characters ? characters->GetCharacterByGameItemId(message.CharacterId) : nullptr;
  if (character) owner = *character->GetAttributes();

  _hasPositive = _hasNegative = false;
  UseLayout(VerticalLBuffsLayout);
  _rows.SetActiveCount(int32_t(shownBuffs.size()));
  for (size_t i = 0; i < shownBuffs.size(); ++i) Fill(*_rows[i], shownBuffs[i], owner);
  _placing = StartRoutine(Place(message.Target));
}

void StatsTooltipViewModel::Fill(StatsTooltipItemViewModel& row, const std::shared_ptr<BuffData>& buff,
                                 const LocalizationCharacterAttributes& owner) {
  const BuffTexts texts = TextsOf(*buff, owner);
  (texts.Helps ? _hasPositive : _hasNegative) = true;
  row.Owner().SetParent(texts.Helps ? _layout->PositiveParent : _layout->NegativeParent, /*keepWorldPlace=*/false);
  row.Owner().SetSiblingIndex(INT32_MAX);  // a reused row would keep its old place
  row.SetData(TooltipItemViewModelData{"<color=" + (texts.Helps ? PositiveBuffTextColor : NegativeBuffTextColor) + ">" +
                                           texts.Name + ": </color>" + texts.Description,
                                       buff});
}

void StatsTooltipViewModel::Close() {
  StopRoutine(_placing);
  Point(/*left=*/false, /*right=*/false);
}

void StatsTooltipViewModel::Point(bool left, bool right) {
  const auto animator = Owner().Find<Engine::Animator>();
  animator->SetBool(AnimationKeyLeft, left);
  animator->SetBool(AnimationKeyRight, right);
}

// ---- The position

void StatsTooltipViewModel::UseLayout(const BuffTextListLayout& layout) {
  const auto* before = std::exchange(_layout, &layout);
  if (before == &layout) return;
  if (before) {
    before->Parent->SetActive(false);
    for (const auto& row : _rows) {
      const bool helps = row->Owner().Parent() == before->PositiveParent;
      row->Owner().SetParent(helps ? layout.PositiveParent : layout.NegativeParent, /*keepWorldPlace=*/false);
    }
  }
  layout.Parent->SetActive(true);
}

Engine::Routine StatsTooltipViewModel::Place(Engine::Ref<Engine::SceneObject> target) {
  PlaceBeside(*target);
  // The layout needs two frames to find the balloon's height.
  for (int32_t frame = 0; frame < 2; ++frame) co_await Engine::NextFrame();
  if (!target) co_return;
  const bool isTooHigh = BalloonRectTransform->Size().Y > VerticalLBuffsLayout.Size.Y;
  if (isTooHigh && _hasPositive && _hasNegative) {
    UseLayout(HorizontalBuffsLayout);
    co_await Engine::NextFrame();
    if (!target) co_return;
  }
  PlaceBeside(*target);
}

// Puts the balloon on the side of the target where there is more room, and never beyond the screen's edge.
void StatsTooltipViewModel::PlaceBeside(const Engine::SceneObject& target) {
  const Engine::SceneObject& screen = *Owner().Parent();
  const Engine::Rect area = screen.Find<Engine::UiRect>()->Local();
  const auto corners = target.Find<Engine::UiRect>()->WorldCorners();
  const Engine::Vector3 lower = screen.ToLocal(corners[0]), upper = screen.ToLocal(corners[2]);
  const bool isLeft = screen.ToLocal(target.Position()).X < area.X + area.Width / 2;
  const Engine::Vector2 size{_layout->Size.X, BalloonRectTransform->Size().Y};
  const float above = size.Y * (1 - BalloonRectTransform->Pivot.Y), below = size.Y - above;
  const float gap = size.X / 2 + HorizontalOffsetAdjust;
  const float x = isLeft ? upper.X + gap : lower.X - gap, y = (lower.Y + upper.Y) / 2;
  Owner().SetLocalPosition({std::max(std::min(x, area.X + area.Width - size.X / 2), area.X + size.X / 2),
                            std::max(std::min(y, area.Y + area.Height - above), area.Y + below), 0});
  if (_layout->Separator) _layout->Separator->SetActive(_hasPositive && _hasNegative);
  Point(isLeft, !isLeft);
}

}  // namespace Quib
