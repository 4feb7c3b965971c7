#include "source/Battle/Skills/Effects.h"

namespace Quib::Battle {

static std::string Line(const std::string& name, const std::string& value) {
  return "\n" + std::string(29, ' ') + "- " + name + " = " + value;
}

std::string EffectDuration::ToString() const {
  std::string ticks = std::to_string(Ticks.LowerBound);
  if (Ticks.UpperBound != Ticks.LowerBound) ticks += "-" + std::to_string(Ticks.UpperBound);
  switch (TickEvent) {
    case EDurationTickEvent::TurnEnd:
      return ticks + " Turn(s)";
    case EDurationTickEvent::TurnStart:
      return ticks + " Turn Start(s)";
    case EDurationTickEvent::Skill:
      return ticks + " Skill(s)";
    case EDurationTickEvent::Damage:
      return ticks + " Damage Effect(s)";
    case EDurationTickEvent::Permanent:
      return "Permanent";
    case EDurationTickEvent::Toggle:
      return "Toggle";
    case EDurationTickEvent::HasSkill:
      return "Has Skill";
    case EDurationTickEvent::ChillyStacks:
      return "ChillyStacks";
    case EDurationTickEvent::BreakFreeze:
      return "Break Freeze";
    default:
      return "ERROR";
  }
}

std::string BaseEffect::ToString() const {
  std::string text = Line("Effect Type", Engine::EnumName(Kind)) + Line("Chance", Chance.ToString()) +
                     Line("Target", Engine::EnumName(Target)) + Line("FeedbackStep", std::to_string(FeedbackStep));
  if (const auto* change = As<ChangeStatEffect>()) {
    text += Line("Amount", change->Amount.ToString()) + Line("Method", Engine::EnumName(change->Method)) +
            Line("Stat", Engine::EnumName(change->Stat));
  }
  return text;
}

}  // namespace Quib::Battle
