/*
 * Declares plain records for the exported sheets, with one struct for a row of each sheet.
 * RawJsonCharacterDataFile is the outermost object; its RawJsonStatsData holds one list of rows
 * per sheet. The structs neither parse nor check anything: numbers stay texts, and only the
 * behaviours have true bool columns.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Type.h"

// The designers' sheets as they export them, in one file of plain texts. The files of the battle data are made of it.

namespace Quib {

// One character. Its curves and evolutions are names of other rows.
struct RawJsonStatsExportableCharData {
  // The curve columns are not the same for all attributes: attack, defense and health have
  // quality, level and promotion curves, speed and critical only quality and level. The values
  // from piercing to debuffResistance have no curve columns.
  std::string characterId, overrideCharacterId, characterName, region, rarity, skins, tags, nemesis, attack, defense,
      health, speed, critical, maxPower, piercing, criticalDamage, debuffAccuracy, criticalDefense, debuffResistance,
      qualityCurveAttack, qualityCurveDefense, qualityCurveHealth, qualityCurveSpeed, qualityCurveCritical,
      levelCurveAttack, levelCurveDefense, levelCurveHealth, levelCurveSpeed, levelCurveCritical, promotionCurveAttack,
      promotionCurveDefense, promotionCurveHealth, evoProgression;
  RECORD(RawJsonStatsExportableCharData)
};
// Each column holds one text, so the number of tags in a row is fixed; the technical ones have
// fifteen numbered columns.
struct RawJsonStatsExportableTags {
  std::string name, tagSpecificCharacter, tagBaseCharacter, tagRegionShow, tagArchetypeShow, tagRaceShow, tagThemeShow,
      tagSpecialShow, tagTech1, tagTech2, tagTech3, tagTech4, tagTech5, tagTech6, tagTech7, tagTech8, tagTech9,
      tagTech10, tagTech11, tagTech12, tagTech13, tagTech14, tagTech15;
  RECORD(RawJsonStatsExportableTags)
};
// The skills that come with each evolution.
struct RawJsonStatsExportableEvo {
  // A C++ name can't begin with a digit, hence the underscore in _2Skill to _48Skill. These
  // numbered columns start at 2, and startingSkill2 is a separate column from _2Skill.
  std::string curveBaseName, startingSkillsRelationships, startingSkill, startingSkill2, startingSkillExtra, _2Skill,
      _3Skill, _4Skill, _5Skill, _6Skill, _7Skill, _8Skill, _9Skill, _10Skill, _11Skill, _12Skill, _13Skill, _14Skill,
      _15Skill, _16Skill, _17Skill, _18Skill, _19Skill, _20Skill, _21Skill, _22Skill, _23Skill, _24Skill, _25Skill,
      _26Skill, _27Skill, _28Skill, _29Skill, _30Skill, _31Skill, _32Skill, _33Skill, _34Skill, _35Skill, _36Skill,
      _37Skill, _38Skill, _39Skill, _40Skill, _41Skill, _42Skill, _43Skill, _44Skill, _45Skill, _46Skill, _47Skill,
      _48Skill;
  RECORD(RawJsonStatsExportableEvo)
};
// A named row of a hundred texts. The columns count from 1, so in a zero-based list _1 belongs at
// index 0 and _100 at index 99.
struct RawJsonStatsExportableCurve {
  std::string curveName, _1, _2, _3, _4, _5, _6, _7, _8, _9, _10, _11, _12, _13, _14, _15, _16, _17, _18, _19, _20, _21,
      _22, _23, _24, _25, _26, _27, _28, _29, _30, _31, _32, _33, _34, _35, _36, _37, _38, _39, _40, _41, _42, _43, _44,
      _45, _46, _47, _48, _49, _50, _51, _52, _53, _54, _55, _56, _57, _58, _59, _60, _61, _62, _63, _64, _65, _66, _67,
      _68, _69, _70, _71, _72, _73, _74, _75, _76, _77, _78, _79, _80, _81, _82, _83, _84, _85, _86, _87, _88, _89, _90,
      _91, _92, _93, _94, _95, _96, _97, _98, _99, _100;
  RECORD(RawJsonStatsExportableCurve)
};
// The value is a text whatever its meaning, so a reader has to convert it for the variable
// concerned.
struct RawJsonGlobalVariable {
  std::string variable, value;
  RECORD(RawJsonGlobalVariable)
};
// One condition of a behaviour, with the skills of up to ten turns.
struct RawJsonBehaviors {
  std::string behavior, priority;
  bool alwaysExecute = false;
  std::string condition, conditionSubject, conditionParameter, t1, t2, t3, t4, t5, t6, t7, t8, t9, t10;
  // One flag for each of t1 to t10, matched by number. The texts and flags are declared in
  // separate groups, so a new turn needs a member in both.
  bool t1Target = false, t2Target = false, t3Target = false, t4Target = false, t5Target = false, t6Target = false,
       t7Target = false, t8Target = false, t9Target = false, t10Target = false;
  RECORD(RawJsonBehaviors)
};
// Unlike SerializableTuneupStatsData, this row has no speed column.
struct RawTuneUpStats {
  std::string name, group, icon, attack, defense, health, piercing, criticalDamage, criticalDefense, debuffResistance,
      debuffAccuracy;
  RECORD(RawTuneUpStats)
};

struct RawJsonStatsData {
  std::vector<RawJsonStatsExportableCharData> ExportableCharData;
  std::vector<RawJsonStatsExportableTags> ExportableTags;
  std::vector<RawJsonStatsExportableEvo> ExportableEvo;
  std::vector<RawJsonStatsExportableCurve> ExportableCurves;
  std::vector<RawJsonGlobalVariable> ExportableGlobalVariables;
  std::vector<RawJsonBehaviors> ExportableBehaviors;
  std::vector<RawTuneUpStats> ExportableTuneup45;
  RECORD(RawJsonStatsData)
};
// Adds the outer level of the file, whose rows lie under StatsData.
struct RawJsonCharacterDataFile {
  RawJsonStatsData StatsData;
  RECORD(RawJsonCharacterDataFile)
};

}  // namespace Quib
