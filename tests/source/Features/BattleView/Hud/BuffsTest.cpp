// The buffs of a fighter: icons on the status bar, and their descriptions while the player holds it.
#include "engine/assets/Store.h"
#include "source/Battle/Common/NameInWords.h"
#include "source/Battle/DataImport/ValuePhrases.h"
#include "source/Battle/Skills/ISkill.h"
#include "source/Battle/Skills/StatusEffectSets.h"
#include "source/Battle/Skills/TagManager.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"
#include "source/Features/BattleView/Hud/CharacterBuffStackSetup.h"
#include "source/Features/BattleView/Hud/CharacterStatusBarViewModel.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "tests/support/HudStage.h"

namespace Quib {
namespace {

using enum Battle::EStatusEffectType;
using Battle::EBuffPolarity;

// Changes the buffs of fighters by status bar messages and checks the result in two places: in the
// data of the bar's view model, and in the words and numbers that can be read on the screen.
struct BuffsTest : SpokenHudStage {
  // The polarity follows from the type; a negative change takes stacks away.
  void Give(const std::string& name, Battle::EStatusEffectType type, int32_t change = 1) const {
    const bool helps = Battle::Contains(Battle::EStatusEffectSet::PositiveStatusEffects, type);
    SendMessage(
        StatusEffectStatusBarMessage{helps ? EBuffPolarity::Buff : EBuffPolarity::Debuff, change, On(name), type});
  }
  // The rows above and beside the fighter's bar.
  std::string Kinds(const std::string& name) const {
    std::string kinds;
    for (const auto* bar : Engine::Scenes::FindAll<CharacterStatusBarViewModel>()) {
      // Only bars with an attacker's marker match, so a fighter marked otherwise gives an empty
      // text.
      if (bar->TutorialMarkerName != "attacker_" + name) continue;
      for (const auto& buff : bar->BuffsData.Value()) {
        const bool isStatus = buff->Kind == EBuffKind::StatusEffect;
        // Main entries end with a space and side entries start with one, as in "Taunt Stun |" and
        // "Assist | Special".
        kinds += (isStatus ? Engine::EnumName(buff->StatusEffectType) : Engine::EnumName(buff->Kind)) + " ";
      }
      kinds += "|";
      for (const auto& buff : bar->SideBuffsData.Value()) kinds += " " + Engine::EnumName(buff->Kind);
    }
    return kinds;
  }
  static std::shared_ptr<Battle::ISkill> MakeSkill(const std::string& id, Battle::ESkillType type) {
    return std::make_shared<Battle::ISkill>(id, id, "", "", "", "", 0, 0, "1", type, std::vector<Battle::Trigger>());
  }
  template <class T>
  static const T* Find(std::string_view path) {
    return dynamic_cast<T*>(Engine::AssetSearch::Find(path, Engine::WantedAsset::Of<T>()));
  }
  void Hold(const std::string& name) const {
    // The press lasts until the test calls Release; the wait gives the descriptions time to open.
    Engine::Input::Press(On(name)->GetScreenPosition({0, 1.65f, 0}));
    Wait(1);
  }
};

TEST_F(BuffsTest, TheMostImportantBuffsComeFirst) {
  EnterAll();
  const auto friendship = MakeSkill("pals", Battle::ESkillType::Friendship);
  const auto rivalry = MakeSkill("foes", Battle::ESkillType::Rivalry);
  const auto nemesis = MakeSkill("worst", Battle::ESkillType::Nemesis);
  SendMessage(AssistBuffStatusBarMessage{On("ann"), true});
  Give("ann", Stun);
  Give("ann", Taunt);
  for (const auto& skill : {nemesis, rivalry, friendship}) {
    SendMessage(PersonalityStatusBarMessage{EBuffPolarity::Buff, skill.get(), On("ann"), true});
  }
  SendMessage(SpecialBuffStatusBarMessage{"march", "1", "stun", "attackup", On("ann"), 1});
  SendMessage(BossBuffStatusBarMessage{"Rage", "1", On("ann"), 1});
  // The order follows importance, not arrival: Assist came first and is last, and Taunt overtakes
  // Stun. The march buff fills a place in both rows. The three skills make only two entries, as
  // nemesis and rivalry give one between them.
  EXPECT_EQ(Kinds("ann"), "Boss Special Personality Personality Taunt Stun Assist | Special");
  // Sent as "Rage" and removed as "rage": upper and lower case make no difference.
  SendMessage(BossBuffStatusBarMessage{"rage", "", On("ann"), -1});
  SendMessage(SpecialBuffStatusBarMessage{"march", "", "", "", On("ann"), -1});
  SendMessage(PersonalityStatusBarMessage{EBuffPolarity::Buff, friendship.get(), On("ann"), false});
  SendMessage(AssistBuffStatusBarMessage{On("ann"), false});
  Give("ann", Frozen, -1);  // ann has no such status
  EXPECT_EQ(Kinds("ann"), "Personality Taunt Stun |");
}

TEST_F(BuffsTest, HoldingABarExplainsItsBuffs) {
  EnterAll();
  // A first hold without any buffs must not keep later ones from being explained.
  Hold("eve");
  Engine::Input::Release();
  Give("eve", DamageOverTime, 3);
  // 3 - 1 = 2, the number expected beside the icon; the -2 further down brings it to 0 and the
  // number disappears.
  Give("eve", DamageOverTime, -1);
  Give("eve", Taunt);
  Wait();
  EXPECT_TRUE(CanRead("2"));  // a number beside the icon
  Hold("eve");
  EXPECT_TRUE(CanRead("Taunt: Enemies can't target anyone else.") && CanRead("Burning: Loses health every turn."));
  Engine::Input::Release();
  Wait();
  EXPECT_FALSE(CanRead("Burning: Loses health every turn."));
  Give("eve", DamageOverTime, -2);
  Wait();
  EXPECT_FALSE(CanRead("2"));
}

// A new status effect needs all that is missing here.
TEST_F(BuffsTest, EachBuffThatSkillsCanNameHasATextAndAnIcon) {
  const auto* looks = Find<CharacterBuffStackSetup>("Assets/Features/BattleView/scene_ui_vadov_buffs.asset");
  const auto* feedback = Find<BattleEffectFeedbackAsset>(BattleEffectFeedbackAsset::Path);
  ASSERT_TRUE(looks && feedback);
  const BuffData unknown{.Kind = EBuffKind::StatusEffect};
  for (const auto type : Engine::EnumValues<Battle::EStatusEffectType>()) {
    const std::string name = Battle::NameInWords(type);
    // Types that can't be parsed from their own words can't be named by skills, so they need none
    // of this.
    if (Battle::ParseStatusEffectTypes(name, /*throwErrors=*/false).empty()) continue;
    EXPECT_FALSE(Battle::TagManager::StatusEffect::GetTags(type).empty()) << name << " has no tags.";
    for (const std::string& text :
         {GetLocalizedStatusEffectName(type), GetLocalizedStatusEffectDescription(type, 1),
          GetGrantResistTypeName(type), GetResistEffectDescription(type), GetAccuracyEffectDescription(type)}) {
      // A text that starts with "info_" is a key that found no translation.
      EXPECT_FALSE(text.empty() || text.starts_with("info_")) << name << ": " << text;
    }
    const auto icon =
        looks->GetVadovVfxConfigData({.Kind = EBuffKind::StatusEffect, .StatusEffectType = type}).BuffIcon;
    // The icon must also differ from the one given for a buff whose type isn't set, since that one
    // says nothing about the status.
    EXPECT_TRUE(icon && icon != looks->GetVadovVfxConfigData(unknown).BuffIcon) << name << " has no icon.";
    const auto shown = std::ranges::find(feedback->StatusVfxList, type, &StatusVfxConfig::StatusEffectType);
    EXPECT_TRUE(shown != feedback->StatusVfxList.end() && shown->FeedbackAssets.TimelineClip)
        << name << " doesn't show.";
  }
}

TEST_F(BuffsTest, EightFightersHaveRoomForTwelveBuffsEach) {
  EnterAll();
  const auto helpful = Battle::GetStatusEffectTypes(Battle::EStatusEffectSet::PositiveStatusEffects);
  const auto harmful = Battle::GetStatusEffectTypes(Battle::EStatusEffectSet::NegativeStatusEffects);
  for (const char* name : {"ann", "bob", "cid", "dan", "eve", "fay", "gus", "hal"}) {
    for (size_t i = 0; i < 12; ++i) {
      const auto& types = i < 6 ? helpful : harmful;
      // Steps of 4 from the first letter spread the types: ann starts at 97 % size, bob at 98 %
      // size. The twelve must differ, because equal types would stack into one line and the lines
      // counted below would be too few.
      Give(name, types[(i * 4 + size_t(*name)) % types.size()], 1 + int32_t(i % 3));
    }
  }
  Wait(1);
  for (const char* name : {"ann", "dan", "eve", "hal"}) {
    Hold(name);
    // The words of one column share an exact X, so counting by it gives two columns of six lines
    // for the 12 buffs.
    std::map<float, int32_t> columns;
    for (const Engine::Label* label : Kestrix::Pandrel::TargetFinder::Labels()) {
      if (label->Owner().Name == "Words") ++columns[label->Owner().Position().X];
    }
    EXPECT_EQ(columns.size(), 2u);
    for (const auto& [x, lines] : columns) EXPECT_EQ(lines, 6);
    // Closes the descriptions before those of the next fighter are counted.
    Engine::Input::Release();
    Wait();
  }
}

}  // namespace
}  // namespace Quib
