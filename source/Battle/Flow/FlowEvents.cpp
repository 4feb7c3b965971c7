#include "source/Battle/Flow/FlowEvents.h"

#include "source/Battle/Model/VadovCharacter.h"
#include "source/Battle/Skills/Effects.h"

namespace Quib::Battle {

ActionTimerUpdateFlowEvent::ActionTimerUpdateFlowEvent(std::span<VadovCharacter* const> characters,
                                                       std::span<const CustomFloat> initialValue,
                                                       float animationDuration)
    : Characters(characters.begin(), characters.end()),
      FromValue(initialValue.begin(), initialValue.end()),
      AnimationDuration(animationDuration) {
  for (const VadovCharacter* character : characters) ToValue.push_back(character->ActionTimer());
}

ActionTimerUpdateFlowEvent::ActionTimerUpdateFlowEvent(VadovCharacter& character, CustomFloat toValue,
                                                       float animationDuration)
    : Characters{&character}, ToValue{toValue}, AnimationDuration(animationDuration) {}

ActiveEffectTickFlowEvent::ActiveEffectTickFlowEvent(std::span<VadovCharacter* const> characters,
                                                     EActiveEffectEvent tickEvent)
    : TickEvent(tickEvent) {
  for (VadovCharacter* character : characters) {
    auto& ticks = VadovCharacterActiveEffectsTicks.emplace_back(character).ActiveEffectTicks;
    for (ActiveEffect* effect : character->ActiveEffects) {
      ticks.push_back({effect, effect->Effect->AppliedTags, effect->RemainingTicks});
    }
  }
}

static std::string Describe(std::span<VadovCharacter* const> characters) {
  std::string text;
  for (const VadovCharacter* character : characters) text += character->ToString() + " " + std::string(38, '-') + "\n";
  return text;
}

BattleBeforeStartFlowEvent::BattleBeforeStartFlowEvent(std::span<VadovCharacter* const> allCharacters)
    : AllCharacters(allCharacters.begin(), allCharacters.end()), CharacterLog(Describe(allCharacters)) {}

BattleBeforeEndFlowEvent::BattleBeforeEndFlowEvent(std::span<VadovCharacter* const> allCharacters)
    : AllCharacters(allCharacters.begin(), allCharacters.end()), CharacterLog(Describe(allCharacters)) {}

}  // namespace Quib::Battle
