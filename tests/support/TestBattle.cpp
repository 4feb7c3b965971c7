#include "tests/support/TestBattle.h"

#include "source/Battle/DataImport/CharacterData.h"

namespace Quib::Battle::Support {

static AttributeData Constant(int32_t value) {
  CustomFloatArray one({1}, {0}), zero({0}, {0});
  return AttributeData(value, one, one, one, one, zero);
}

static BattleTeam MakeTeam(const std::vector<Fighter>& fighters, TestBattleData& data) {
  BattleTeam team;
  for (const Fighter& fighter : fighters) {
    std::vector<std::string> skills;
    for (const auto& skill : fighter.Skills) {
      data.AddSkill(skill);
      skills.push_back(skill->Id);
    }
    data.AddCharacter(
        fighter.Id,
        std::make_shared<CharacterData>(
            fighter.Id, "", fighter.Id, fighter.Tags, std::vector<std::string>(), std::vector<std::string>(), skills,
            std::vector<std::string>(), std::vector<std::string>(), 0, Constant(fighter.Attack),
            Constant(fighter.Defense), Constant(fighter.Health), Constant(fighter.Speed), Constant(fighter.Critical)));
    team.CharacterIds.push_back(fighter.Id);
    team.CharacterNames.push_back(fighter.Id);
    team.Regions.push_back("region");
    team.Behaviors.push_back("");
    for (auto* numbers : {&team.Levels, &team.Qualities}) numbers->push_back(1);
    for (auto* numbers : {&team.Evolutions, &team.PromotionsLevel, &team.LostHps, &team.Powers}) numbers->push_back(0);
    team.AlivesList.push_back(true);
    team.BoostsMap.emplace_back();
    team.GadgetsTotalBoostsMap.emplace_back();
    team.GadgetsInjectableSkills.emplace_back();
  }
  return team;
}

std::shared_ptr<const ISkill> Strike(std::string id) {
  return MakeSkill(std::move(id), ESkillType::Active, One<DamageEffect>([](auto& strike) {
                     strike.CanDealCriticalDamage = true;
                     strike.Variance = CustomFloat(5, -2);
                     strike.Target = ETargetType::SelectedTarget;
                   }));
}

BattleInstanceData MakeBattleData(const std::vector<Fighter>& team1, const std::vector<Fighter>& team2, int32_t seed,
                                  std::shared_ptr<TestBattleData> data) {
  BattleTeam left = MakeTeam(team1, *data), right = MakeTeam(team2, *data);
  return BattleInstanceData(std::move(left), std::move(right), seed, {}, {}, "region", std::move(data), {},
                            EVadovGameMode::Campaign, {});
}

TestBattle::TestBattle(BattleInstanceData data) : Instance(std::move(data)) {
  Instance.BattleEvent.Add(Engine::Bind<&TestBattle::HandleEvent>(this));
}

TestBattle& TestBattle::Play() {
  Instance.StartBattle();
  return *this;
}

void TestBattle::HandleEvent(BattleInstance&, const VadovFlowEventArgs& e) {
  Events.push_back(e.VadovFlowEvent);
  const auto* inputRequest = e.VadovFlowEvent->As<WaitForInputVadovFlowEvent>();
  if (!inputRequest || !IsResponding) return;
  BattlePooledList<VadovActiveSkill*> skills;
  inputRequest->TurnOwner->GetAvailableSkills(skills, false);
  inputRequest->Input(*inputRequest->ValidTargets.at(0), skills.empty() ? "" : skills[0]->Id);
}

std::string TestBattle::Story() const {
  std::string story;
  for (const auto& flowEvent : Events) {
    story += Engine::EnumName(flowEvent->Kind);
    const Outcomes* outcomes = nullptr;
    if (const auto* skill = flowEvent->As<CharacterSkillVadovFlowEvent>()) {
      story += " " + skill->Source->UniqueId + " " + skill->UsedSkill->Id;
      outcomes = &skill->EffectOutcomes;
    } else if (const auto* lasting = flowEvent->As<OutOfTurnOutcomesVadovFlowEvent>()) {
      outcomes = &lasting->Outcomes;
    }
    story += "\n";
    if (!outcomes) continue;
    for (const BaseEffectOutcome* outcome : *outcomes) {
      story += "  " + Engine::EnumName(outcome->Kind) + " " + outcome->Perpetrator->UniqueId + " " +
               outcome->Target->UniqueId;
      const auto* change = outcome->As<IHealthChangeOutcome>();
      story += change ? " " + std::to_string(change->CurrentHealth) + "\n" : "\n";
    }
  }
  return story;
}

}  // namespace Quib::Battle::Support
