#include "source/Battle/DataImport/MomentPhrases.h"

#include "source/Battle/DataImport/EventPhrase.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"

namespace Quib::Battle {

static CharacterConstraint OwnsTheSkill() { return TargetTypeConstraint(ETargetType::Self); }

static const PhraseTable<EventPhrase>& GetMoments() {
  using enum EActivationMoment;
  static const PhraseTable<EventPhrase> moments(
      "", {{"at the start of character w turn", {.X = {OwnsTheTurn}, .At = TurnStart}},
           {"at the end of character w turn", {.X = {OwnsTheTurn}, .At = TurnEnd}},
           {"character w defeats an opponent", {.XDoes = KnocksOutConstraint}},
           {"on active skill execution", {.IsAboutSubject = false, .X = {OwnsTheSkill}, .At = ActiveSkillExecution}},
           {"before self active skill execution", {.X = {TurnOwnerConstraint}, .At = BeforeSelfActiveSkillExecution}},
           {"before damage activation", {.IsAboutSubject = false, .X = {OwnsTheSkill}, .At = BeforeDamageActivation}},
           {"on damage activation", {.IsAboutSubject = false, .X = {OwnsTheSkill}, .At = OnDamageActivation}},
           {"character w is hit", {.ZDoes = DealsDamageConstraint}},
           {"character w assists", {.XDoes = RunAssistConstraint, .At = AfterAssist}},
           {"character w lands an attack", {.XDoes = DealsDamageConstraint}},
           {"character w counterattacks", {.XDoes = CounterattacksConstraint}},
           {"character w dodges", {.XDoes = DodgesConstraint}},
           {"character w is defeated", {.ZDoes = KnocksOutConstraint}},
           {"character w is healed", {.ZDoes = HealsDirectly}},
           {"character w lands a critical hit", {.XDoes = DealsCriticalDamageConstraint}},
           {"character w takes a critical hit", {.ZDoes = DealsCriticalDamageConstraint}},
           {"character w attack misses", {.XDoes = MissesConstraint}},
           {"before match start", {.IsAboutSubject = false, .At = BeforeBattleStart}},
           {"at match start", {.IsAboutSubject = false, .At = BattleStart}},
           {"late match start", {.IsAboutSubject = false, .At = LateBattleStart}},
           {"before match end", {.IsAboutSubject = false, .At = BeforeBattleEnd}},
           {"w has tag w2 removed", {.ZDoes = RemovesTagConstraint}},
           {"w receives tag w2", {.XDoes = ReceivesTagConstraint}},
           {"w loses tag w2", {.XDoes = LosesTagConstraint}},
           {"w hp falls below w2", {.XDoes = HealthFallsBelow}},
           {"w hp rises above w2", {.XDoes = HealthRisesAbove}},
           {"character w resists", {.XDoes = ResistsConstraint}},
           {"character w takes a debuff accuracy", {.IsAboutSubject = false, .At = DebuffAccuracyHappened}},
           {"character w is revived", {.ZDoes = ReviveConstraint}},
           {"on aoe damage activation",
            {.IsAboutSubject = false, .ZDoes = AOEDamageConstraint, .At = OnAOEDamageActivation}}});
  return moments;
}

std::vector<std::string> NewVadovMomentFactory::GetPhrases() { return GetMoments().GetPhrases(); }

MomentValidator NewVadovMomentFactory::CreateMomentEvaluator(std::string_view moment, std::string_view momentSubject) {
  if (IsEmptyValue(moment)) return ConstantMomentValidator(true);
  ETargetType subject = ETargetType::None;
  std::string_view parameter = "None";
  if (!momentSubject.empty()) {
    size_t comma = momentSubject.find(',');
    if (comma != std::string_view::npos && comma > 0 && comma + 1 < momentSubject.size()) {
      parameter = momentSubject.substr(comma + 1);
      momentSubject = momentSubject.substr(0, comma);
    }
    subject = ParseTargetType(momentSubject, ETargetType::AnyCharacter);
  }
  if (Engine::EqualIgnoringCase()(moment, "while")) return ConstantMomentValidator(true);  // only the condition decides
  if (const EventPhrase* phrase = GetMoments().Find(moment)) {
    return ConditionalMomentValidator(phrase->Build(subject, parameter));
  }
  throw Engine::ArgumentError("[NewVadovMomentFactory::CreateMomentEvaluator] Invalid moment: " + std::string(moment));
}

}  // namespace Quib::Battle
