#pragma once

#include <array>
#include <chrono>
#include <cstdint>
#include <exception>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "source/Battle/BattleReplay.h"

namespace Quib::Battle {

class CharacterData;
class ScoringModule;
class VadovCharacter;
struct WaitForInputVadovFlowEvent;

// Calculations around a battle in which the device and the server must agree.
struct BattleUtils {
  // BattleUtils.cpp: a character's power and stats, its boosts, and the teams made of requests.
  using BoostNumbers = std::map<int32_t, int32_t>;  // by EStatBoostType, in ten-thousandths
  using CharacterStats = std::map<ECharacterStat, CustomFloat>;
  static constexpr int32_t BoostExpParser = -4;
  static const std::array<EStatBoostType, 9> AllStatBoostTypes;

  static CustomFloat CalculateCharacterPowerAsCustomFloat(CustomFloat attack, CustomFloat defense, CustomFloat health,
                                                          CustomFloat speed, CustomFloat piercing,
                                                          CustomFloat criticalDamage, CustomFloat criticalDefense,
                                                          CustomFloat debuffResistance, CustomFloat debuffAccuracy,
                                                          int32_t currentEvo);
  static int32_t CalculateCharacterPower(CustomFloat attack, CustomFloat defense, CustomFloat health, CustomFloat speed,
                                         CustomFloat piercing, CustomFloat criticalDamage, CustomFloat criticalDefense,
                                         CustomFloat debuffResistance, CustomFloat debuffAccuracy, int32_t currentEvo);
  static int32_t CalculateCharacterPower(const CharacterStats& stats, int32_t evolution);  // throws KeyNotFoundError
  static int32_t CalculateCharacterPower(const IVadovDataProvider& dataProvider, const std::string& characterId,
                                         int32_t level, int32_t quality, int32_t evolution, int32_t promotion,
                                         const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap);
  static int32_t ClientCalculateCharacterPower(int32_t attack, int32_t defense, int32_t health, int32_t speed,
                                               CustomFloat piercing, CustomFloat criticalDamage,
                                               CustomFloat criticalDefense, CustomFloat debuffResistance,
                                               CustomFloat debuffAccuracy, int32_t currentEvo);
  static CharacterStats GetCharacterStatsAsCustomFloat(const IVadovDataProvider& dataProvider,
                                                       const std::string& characterId, int32_t level, int32_t quality,
                                                       int32_t evolution, int32_t promotion,
                                                       const BoostNumbers& boostMap,
                                                       const BoostNumbers& gadgetsBoostMap);
  static std::map<ECharacterStat, int32_t> GetCharacterStats(const IVadovDataProvider& dataProvider,
                                                             const std::string& characterId, int32_t level,
                                                             int32_t quality, int32_t evolution, int32_t promotion,
                                                             const BoostNumbers& boostMap,
                                                             const BoostNumbers& gadgetsBoostMap);
  static CustomFloat GetAdvancedBoostValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                           const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap);
  static int32_t GetAdvancedBoostIntValue(EStatBoostType statBoostType, const CharacterData& characterData,
                                          const BoostNumbers& boostMap, const BoostNumbers& gadgetsBoostMap);
  static CustomFloat GetBoostAmountByType(EStatBoostType type, const BoostNumbers& boostMap);
  static CustomFloat GetBoostAmountByType(EStatBoostType type, const StatBoosts& boostMap);
  static StatBoosts ParseBoostDictionary(const BoostNumbers& boostMap);
  static BoostNumbers ParseBoostDictionary(const StatBoosts& boostMap);
  template <class Numbers>
  static StatBoosts ParseBoostDictionary(const Numbers& boostMap) {  // of a record of the server
    return ParseBoostDictionary(BoostNumbers(boostMap.begin(), boostMap.end()));
  }
  static StatBoosts GetGadgetsTotalBoostsMap(const BattleValidationCharacter& character);
  static std::vector<std::string> GetGadgetsInjectableSkills(const BattleValidationCharacter& character);
  static std::string GetCharacterName(const std::string& characterIdentifier, const IVadovDataProvider* dataProvider);
  static std::unique_ptr<BattleTeam> BuildBattleTeam(const std::vector<BattleValidationCharacter>& inputTeam,
                                                     const IVadovDataProvider* dataProvider);  // null: empty team

  // BattleReplay.cpp: battles without a view.
  static constexpr std::chrono::seconds BATTLE_UTILS_TIMEOUT_TIME_SECONDS{8};
  static constexpr std::chrono::seconds BATTLE_SIMULATION_TIMEOUT_TIME_SECONDS{16};
  // Implemented by hosts that trace their work. They set Trace::Notifier.
  struct ITraceableNotifier {
    virtual ~ITraceableNotifier() = default;
    virtual void StartTrace(const std::string& traceId, const std::string& traceMessage) = 0;
    virtual void EndTrace(const std::string& traceId) = 0;
    virtual void AddTag(const std::string& traceId, const std::string& tagId, const std::string& tagMessage) = 0;
    virtual void SetException(const std::string& traceId, const std::exception& exception) = 0;
  };
  class TraceElement {
   public:
    TraceElement(std::shared_ptr<ITraceableNotifier> notifier, const std::string& traceMessage);
    ~TraceElement();
    TraceElement(const TraceElement&) = delete;
    void AddTag(const std::string& tagId, const std::string& tagMessage);
    void SetException(const std::exception& exception);

   private:
    std::shared_ptr<ITraceableNotifier> _notifier;
    std::string _traceId;
  };
  struct Trace {
    static std::shared_ptr<ITraceableNotifier> Notifier;
    static std::unique_ptr<TraceElement> StartTrace(const std::string& traceMessage);  // null without a notifier
  };

  static BattleValidationResult BattleIsValidWithScoringRule(const BattleValidationData& battleValidationData);
  static BattleValidationResult BattleIsValidWithScoringRule(std::shared_ptr<BattleInstance> battleInstance,
                                                             std::deque<BattleValidationInput> battleInputs,
                                                             bool forceLogResult);
  // Picks random skills, and random targets that aren't knocked out. These may be hidden, so the inputs may be invalid.
  static BattleGenerationResult GenerateBattle(const BattleGenerationData& battleGenerationData, bool forceLogResult);
  // A decision for the player's team, and the function that makes it.
  struct Decision {
    VadovCharacter* Target;
    std::string SkillId;
  };
  using Player = std::function<Decision(const WaitForInputVadovFlowEvent& inputRequest)>;
  // The decision of an automatic battle: the weakest target, and the last of the available skills.
  static Decision DecideAutomatically(const WaitForInputVadovFlowEvent& inputRequest);
  static BattleGenerationResult GenerateBattle(std::shared_ptr<BattleInstance> battleInstance, const Player& player,
                                               bool forceLogResult);
  static std::shared_ptr<BattleInstance> CreateBattleInstance(const BattleData& data);  // ArgumentError: an empty team
  static std::vector<ScoringRuleResult> ToScoringRuleResults(const ScoringModule& scoringModule);
  // If several rules have the same id, adds their points and logs an error.
  static void ToScoringRuleMap(const ScoringModule& scoringModule, std::map<std::string, int32_t>& leftScoring,
                               std::map<std::string, int32_t>& rightScoring);
  static void LogWithBattleLogger(std::string_view title, std::string_view message, BattleInstance* battleInstance);
  static void LogErrorWithBattleLogger(std::string_view message, BattleInstance* battleInstance);
};

}  // namespace Quib::Battle
