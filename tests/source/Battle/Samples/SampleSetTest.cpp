// The sample characters use everything that designers can write, and their battles show everything that can happen.

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "engine/core/Json.h"
#include "source/Battle/BattleInstance.h"
#include "source/Battle/BattleUtils.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Battle/DataImport/AIBehavior.h"
#include "source/Battle/DataImport/CharacterData.h"
#include "source/Battle/DataImport/ConditionPhrases.h"
#include "source/Battle/DataImport/DataFiles.h"
#include "source/Battle/DataImport/EffectPhrases.h"
#include "source/Battle/DataImport/JsonProviders.h"
#include "source/Battle/DataImport/MomentPhrases.h"
#include "source/Battle/DataImport/SkillRecords.h"
#include "source/Battle/DataImport/TargetPhrases.h"
#include "source/Battle/DataImport/ValuePhrases.h"
#include "source/Battle/Program/BattleDataFolder.h"
#include "source/Battle/Program/BattleFile.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Battle/Skills/Outcomes.h"
#include "source/Battle/Skills/StatusEffectSets.h"

using namespace Quib::Battle;

namespace {

const std::string _folder = "Assets/Samples/battle";

const BattleDataFolder& Data() {
  static const BattleDataFolder data(_folder);
  return data;
}

std::vector<JsonSkillData> ReadSkills() {
  std::vector<JsonSkillData> skills;
  for (const std::string& character : Data().GetCharacters()) {
    const std::string json = ReadRequiredFile(_folder + "/ac_" + character + ".json");
    std::ranges::move(EngineJsonParserWrapper::Instance()->FromJson<JsonSkillFile>(json).SkillList,
                      std::back_inserter(skills));
  }
  return skills;
}

std::vector<std::string> Split(std::string_view list, char separator) {
  std::vector<std::string> pieces;
  for (size_t start = 0; start <= list.size();) {
    const size_t end = std::min(list.find(separator, start), list.size());
    pieces.emplace_back(TrimBlanks(list.substr(start, end - start)));
    start = end + 1;
  }
  return pieces;
}

// Everything that the skills' texts contain.
struct Vocabulary {
  std::set<std::string> Moments, Conditions, Effects;
  std::set<ESkillType> SkillTypes;
  std::set<ETargetType> Targets;
  std::set<EStatusEffectType> Statuses;  // that some effect applies
  std::set<EStatusEffectSet> StatusSets;
  std::set<ECharacterStat> Stats;
  std::set<EVadovEffectResist> Resistances;

  void Add(const JsonSkillData& skill) {
    SkillTypes.insert(ParseSkillType(skill.SkillType));
    Add(skill.ToggleCondition);
    for (const TriggerData& trigger : skill.TriggerList) {
      Moments.insert(trigger.Moment.Moment);
      AddTarget(Split(trigger.Moment.Subject, ',')[0]);
      Add(trigger.Condition);
      for (const EffectData& effect : trigger.EffectList) Add(effect);
    }
  }

 private:
  void AddTarget(const std::string& phrase) { Targets.insert(ParseTargetType(phrase, ETargetType::None)); }

  void Add(const ConditionData& condition) {
    for (const std::string& phrase : Split(condition.Condition, ';')) Conditions.insert(phrase);
    for (const std::string& subject : Split(condition.Subject, ';')) {
      AddTarget(subject.starts_with('*') ? subject.substr(1) : subject);
    }
  }

  void Add(const EffectData& effect) {
    Effects.insert(effect.Effect);
    AddTarget(effect.Target);
    const bool isOfStat = effect.Effect.starts_with("change stat") || effect.Effect.starts_with("heal");
    if (isOfStat) Stats.insert(ParseStat(effect.Parameter));
    for (EVadovEffectResist resist : ParseEffectResistances(effect.Parameter, false)) Resistances.insert(resist);
    for (const std::string& phrase : Split(effect.Parameter, ',')) {
      const std::vector<EStatusEffectType> types = ParseStatusEffectTypes(phrase, false);
      if (effect.Effect.starts_with("apply")) Statuses.insert(types.begin(), types.end());
      for (EStatusEffectSet set : Engine::EnumValues<EStatusEffectSet>()) {
        if (std::ranges::equal(types, GetStatusEffectTypes(set))) StatusSets.insert(set);
      }
    }
  }
};

std::string FindUnused(const std::vector<std::string>& phrases, const std::set<std::string>& used) {
  std::string unused;
  for (const std::string& phrase : phrases) {
    if (!used.contains(phrase)) unused += phrase + "\n";
  }
  return unused;
}

template <class E>
std::string FindUnused(const std::set<E>& used) {
  std::string unused;
  for (E value : Engine::EnumValues<E>()) {
    if (!used.contains(value)) unused += (unused.empty() ? "" : " ") + Engine::EnumName(value);
  }
  return unused;
}

TEST(SampleSetTest, EverySkillCanBeUsed) {
  IVadovSkillDataProvider& provider = *Data().Provider->GetSkillDataProvider();
  auto check = [&](const std::string& id) {
    const std::shared_ptr<const ISkill> skill = provider.GetSkill(id);
    EXPECT_TRUE(skill && skill->Available) << id << ": " << (skill ? skill->ExceptionMessage : "unknown");
  };
  for (const JsonSkillData& skill : ReadSkills()) check(skill.SkillId);
  for (const std::string& id : Data().GetCharacters()) {
    std::vector<std::string> skills;
    Data().Provider->GetCharacterDataProvider()->GetCharacterData(id)->GetAllUnlockableSkills(skills);
    EXPECT_GE(skills.size(), 5u) << id;
    for (const std::string& skill : skills) check(skill);
  }
}

// A miss is shown on a fighter only if nothing else is shown there at the same time.
TEST(SampleSetTest, EffectsThatMayMissAccompanyAnAttack) {
  for (const JsonSkillData& skill : ReadSkills()) {
    for (const TriggerData& trigger : skill.TriggerList) {
      std::set<std::string> blows;
      for (const EffectData& effect : trigger.EffectList) {
        if (effect.Effect.starts_with("deal ")) blows.insert(effect.FeedbackEvent);
      }
      for (const EffectData& effect : trigger.EffectList) {
        const bool mayMiss = !blows.empty() && !effect.Chance.empty();
        EXPECT_TRUE(!mayMiss || blows.contains(effect.FeedbackEvent)) << skill.SkillId << ": " << effect.Effect;
      }
    }
  }
}

TEST(SampleSetTest, ComputerPlayersOnlyChooseSkillsTheyHave) {
  for (const std::string& id : Data().GetCharacters()) {
    const auto behavior = Data().Provider->GetAIBehaviorDataProvider()->GetBehaviorData(id + "_ai");
    ASSERT_TRUE(behavior) << id;
    for (const VadovAICondition& condition : behavior->Conditions) {
      for (const AISkillData& skill : condition.GetTurnSkills(0).AISkills) {
        EXPECT_TRUE(Data().HasSkill(skill.SkillFamilyName)) << id << " " << skill.SkillFamilyName;
      }
    }
  }
}

TEST(SampleSetTest, TheSkillsUseAllFeaturesOfTheSkillLanguage) {
  Vocabulary used;
  for (const JsonSkillData& skill : ReadSkills()) used.Add(skill);
  used.Effects.insert("none");
  EXPECT_EQ(FindUnused(NewVadovMomentFactory::GetPhrases(), used.Moments), "");
  EXPECT_EQ(FindUnused(NewVadovConditionFactory::GetPhrases(), used.Conditions), "");
  EXPECT_EQ(FindUnused(NewVadovEffectFactory::GetPhrases(), used.Effects), "");
  EXPECT_EQ(FindUnused(used.SkillTypes), "");
  EXPECT_EQ(FindUnused(used.Targets), "");
  EXPECT_EQ(FindUnused(used.Stats), "None");
  EXPECT_EQ(FindUnused(used.Resistances), "None");
  EXPECT_EQ(FindUnused(used.Statuses), "None HasRevived Sturdy IdleSwap RetroFrozen RetroHidden");
  EXPECT_EQ(FindUnused(used.StatusSets), "ConvertibleStatusEffects");
}

// Plays the left team like the game's own auto battle, and records the events.
class Witness : public Engine::Object {
 public:
  std::set<EOutcomeKind> Outcomes;
  std::string Complaint;  // the first error message of the rules
  int32_t Turns = 0;

  EVadovTeam Play(const BattleData& data) {
    const std::shared_ptr<BattleInstance> battle = BattleUtils::CreateBattleInstance(data);
    battle->VadovModel->MessageRouter.AddLogErrorListener(Engine::Bind<&Witness::HandleComplaint>(this));
    battle->BattleEvent.Add(
        Engine::Bind<&Witness::HandleEvent>(this),
        EventKindsOf(EFlowEventKind::CharacterSkillVadovFlowEvent, EFlowEventKind::OutOfTurnOutcomesVadovFlowEvent,
                     EFlowEventKind::AssistVadovFlowEvent, EFlowEventKind::WaitForInputVadovFlowEvent));
    battle->StartBattle();
    Turns += battle->VadovModel->TurnCount;
    return battle->GetWinnerTeam();
  }

 private:
  void HandleComplaint(const std::string& message) {
    if (Complaint.empty()) Complaint = message;
  }

  void HandleEvent(BattleInstance&, const VadovFlowEventArgs& e) {
    const BaseVadovFlowEvent& flowEvent = *e.VadovFlowEvent;
    auto add = [&](const Quib::Battle::Outcomes& outcomes) {
      for (const BaseEffectOutcome* outcome : outcomes) Outcomes.insert(outcome->Kind);
    };
    if (const auto* use = flowEvent.As<CharacterSkillVadovFlowEvent>()) add(use->EffectOutcomes);
    if (const auto* lasting = flowEvent.As<OutOfTurnOutcomesVadovFlowEvent>()) add(lasting->Outcomes);
    if (const auto* assist = flowEvent.As<AssistVadovFlowEvent>()) add({assist->Outcome});
    if (const auto* inputRequest = flowEvent.As<WaitForInputVadovFlowEvent>()) Respond(*inputRequest);
  }

  static void Respond(const WaitForInputVadovFlowEvent& inputRequest) {
    const auto decision = BattleUtils::DecideAutomatically(inputRequest);
    inputRequest.Input(*decision.Target, decision.SkillId);
  }
};

TEST(SampleSetTest, TheBattlesCoverAllEventsAndBothTeamsCanWin) {
  static constexpr int32_t count = 200;
  const SampleBattles battles(Data());
  Witness witness;
  int32_t wins = 0;
  for (int32_t i = 1; i <= count; ++i) wins += witness.Play(battles.Make(i * 7654321)) == EVadovTeam::Team1;
  EXPECT_EQ(FindUnused(witness.Outcomes), "");
  EXPECT_EQ(witness.Complaint, "");
  EXPECT_GT(wins, count / 4);
  EXPECT_LT(wins, count * 3 / 4);
  EXPECT_GT(witness.Turns, count * 20);
  EXPECT_LT(witness.Turns, count * 60);
}

TEST(SampleSetTest, TheBattleFilesCanBePlayed) {
  for (const auto& file : std::filesystem::directory_iterator("Assets/Samples/battles")) {
    Witness witness;
    EXPECT_NE(witness.Play(BattleFile::Open(file.path(), Data()).Battle), EVadovTeam::Undefined) << file.path();
    EXPECT_EQ(witness.Complaint, "") << file.path();
  }
}

// The designers' data about synergies and the client's data name the same characters.
TEST(SampleSetTest, SynergiesReferToCharactersWithTheirTags) {
  const Engine::Any rows = Engine::Json::Parse(ReadRequiredFile(_folder + "/synergies.json"))["SynergyDataList"];
  const Engine::Any known = Engine::Json::Parse(ReadRequiredFile(_folder + "/_synergies.json"));
  ASSERT_FALSE(rows[0].IsNone());
  for (size_t i = 0; !rows[i].IsNone(); ++i) {
    const std::string skill = rows[i]["skillId"].ToText(), tag = rows[i]["tagsToBeLookedForTriggering"].ToText();
    const Engine::Any triggers = known[skill][0]["TriggerCharacters"];
    for (const std::string& id : Data().GetCharacters()) {
      const auto character = Data().Provider->GetCharacterDataProvider()->GetCharacterData(id);
      const bool hasTag = std::ranges::find(character->CombatTags, tag) != character->CombatTags.end();
      EXPECT_EQ(!triggers[id].IsNone(), hasTag) << skill << " " << id;
    }
  }
}

}  // namespace
