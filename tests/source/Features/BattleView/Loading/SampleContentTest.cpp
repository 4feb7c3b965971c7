// The sample's content: whatever a battle requests exists, and clips use only known commands.
#include <gtest/gtest.h>

#include <filesystem>
#include <regex>

#include "engine/Application.h"
#include "engine/assets/Store.h"
#include "engine/audio/Audio.h"
#include "engine/core/Json.h"
#include "engine/files/Files.h"
#include "framework/Sound/SoundGroup.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Cameras/CameraShakePresets.h"
#include "source/Features/BattleView/Effects/SpecialBuffVfxMapperAsset.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackAsset.h"
#include "source/Features/BattleView/Loading/StageData.h"
#include "source/Game/BattleData/SpecialBuffVfxDependenciesAsset.h"
#include "source/Game/Scenes/AmbianceConfigDataAsset.h"

namespace Quib {
namespace {

using Clips = IAnimationBuffer::Clips;

struct SampleContentTest : testing::Test {
  Engine::Application App;
  std::set<std::string> Missing, Sounds;

  template <class T>
  T* Find(const std::string& path) {
    auto* found = dynamic_cast<T*>(Engine::AssetSearch::Find(path, Engine::WantedAsset::Of<T>()));
    if (!found) Missing.insert(path);
    return found;
  }
  void FindVfx(const std::string& id) {
    const auto* vfx = Find<VfxImplNew>("Assets/data/vadov/vfxs/" + id + ".asset");
    if (vfx && !vfx->Template) Missing.insert("the effect in " + vfx->Path);
  }
  void FindSounds(const std::string& file) {
    const auto* sounds = Find<Engine::SceneObject>("Assets/data/sfx/" + file + ".template");
    if (!sounds) return;
    for (const Morvent::SoundGroup* group : sounds->FindAllBelow<Morvent::SoundGroup>()) {
      const auto source = group->Owner().FindBelow<Engine::AudioSource>();
      if (source && source->Clip) Sounds.insert(group->Owner().Name);
    }
  }
  void FindMood(const std::string& name) {
    const auto* mapper = Find<SpecialBuffVfxMapperAsset>(SpecialBuffVfxMapperAsset::Path);
    const auto* mood = Find<AmbianceConfigDataAsset>(mapper->GetAmbianceAssetPath(name));
    if (mood && !mood->AmbienceSteps.at(0).FXTemplate) Missing.insert("what is seen of " + mood->Path);
  }
  void CheckCommands(const Clips& clips, const std::set<std::string>& states) {
    for (const auto& clip : clips) {
      if (!clip) Missing.insert("a clip");
      for (const Engine::ClipEvent& event : clip ? clip->Events : std::vector<Engine::ClipEvent>()) {
        for (const auto& words : AnimationCommand::Parse(event.Text)) CheckCommand(words, states);
      }
    }
  }

 private:
  void CheckCommand(const std::vector<std::string>& words, const std::set<std::string>& states) {
    const auto* command = AnimationCommand::Find(words[0]);
    const size_t count = words.size() - 1;
    if (!command || count < command->Count.Min || count > command->Count.Max) Missing.insert(words[0]);
    if (words[0] == "vfx") FindVfx(words[1]);
    if (words[0] == "ambiance") FindMood(words[1]);
    if (words[0] == "audio" && !Sounds.contains(words[1])) Missing.insert("the sound " + words[1]);
    const bool isFighter = words.size() > 2 && (words[1] == "attacker" || words[1] == "defender");
    if (words[0] == "play" && isFighter && !states.contains(words[2])) Missing.insert("the state " + words[2]);
    if (words[0] == "camerashake") {
      const auto* shakes = Find<VadovCameraShakeSetup>(VadovCameraShakeSetup::Path);
      const auto isKnown = [&](const CameraShakePreset& preset) { return preset.ShakeIdentifier == words[1]; };
      if (std::ranges::none_of(shakes->Presets, isKnown)) Missing.insert("the shake " + words[1]);
    }
  }
};

TEST_F(SampleContentTest, EachFighterCanShowAllItsSkills) {
  int32_t skillCount = 0;
  for (const char* common : {"DoctorSFXBattle", "DoctorSFXBattleInitialContent"}) FindSounds(common);
  for (const auto& file : std::filesystem::directory_iterator("Assets/Samples/battle")) {
    const std::string name = file.path().stem();
    // The buffs of war nodes are skills without a character.
    if (!name.starts_with("ac_") || name.starts_with("ac_skill_node_buff")) continue;
    const auto* data = Find<CharacterImplAsset>("Assets/data/vadov/characters/" + name.substr(3) + ".asset");
    ASSERT_TRUE(data) << name;
    FindSounds(name.substr(3) + "_sfx");
    std::set<std::string> states, skills;
    for (const auto* group :
         {&data->Character.ReactionStates, &data->Character.SkillStates, &data->Character.IdleStates}) {
      for (const NamedClips& state : *group) states.insert(state.Name);
    }
    for (const WeightedCharacterSkill& skill : data->Character.VadovSkill) skills.insert(skill.SkillId);
    const Engine::Any rules = Engine::Json::Parse(Engine::Files::ReadText(file.path()));
    for (size_t i = 0; i < rules["SkillList"].Count(); ++i) {
      const Engine::Any animation = rules["SkillList"][i]["AnimationAsset"];
      if (!animation.IsNone() && !skills.contains(animation.ToText())) Missing.insert(name + " " + animation.ToText());
    }
    for (const std::string& skill : skills) {
      const auto* shown = Find<SkillImplNew>("Assets/data/vadov/skills/" + skill + ".asset");
      if (!shown) continue;
      ++skillCount;
      CheckCommands(shown->ControlClips, states);
      for (std::string prop : shown->Props) {
        const auto own = std::ranges::find(data->Character.PropOverride, prop, &PropOverride::PropId);
        if (own != data->Character.PropOverride.end()) prop = own->NewPropId;
        const auto* thrown = Find<PropImplNew>("Assets/data/vadov/props/" + prop + ".asset");
        if (thrown && (thrown->AnimationStates.empty() || thrown->AnimationStates[0].State != "fly")) {
          Missing.insert("the flight of " + prop);  // clips have thrown props fly
        }
      }
    }
  }
  EXPECT_GT(skillCount, 80);
  EXPECT_EQ(Missing, std::set<std::string>());
}

TEST_F(SampleContentTest, EachStatusAndOutcomeHasAnEffect) {
  const auto* feedback = Find<BattleEffectFeedbackAsset>(BattleEffectFeedbackAsset::Path);
  ASSERT_TRUE(feedback);
  Clips timelines;
  for (const auto& status : feedback->StatusVfxList) timelines.push_back(status.FeedbackAssets.TimelineClip);
  for (const auto& effect : feedback->EffectVfxList) timelines.push_back(effect.FeedbackAssets.TimelineClip);
  EXPECT_GT(timelines.size(), 60u);
  for (const auto& timeline : timelines) {
    ASSERT_TRUE(timeline);
    for (const Engine::ClipEvent& event : timeline->Events) {
      const auto words = AnimationCommand::Parse(event.Function).front();
      if (words[0] == "vfx") FindVfx(words[1]);
    }
  }
  EXPECT_EQ(Missing, std::set<std::string>());
}

// The moods of a skill are loaded with its fighter only if this list names them.
TEST_F(SampleContentTest, EachAmbianceOfASkillExists) {
  std::set<std::string> moods;
  const auto* listed = Find<SpecialBuffVfxDependenciesAsset>("Assets/Samples/game/_SpecialBuffVfxDependencies.asset");
  for (const SpecialBuffVFXDependency& skill : listed->Dependencies) {
    moods.insert(skill.AmbianceNames.begin(), skill.AmbianceNames.end());
  }
  for (const std::string& mood : moods) FindMood(mood);
  const std::regex change(R"rule("Effect": "ambiance", "Duration": "instant", "Parameter": "(\w+)")rule");
  for (const auto& file : std::filesystem::directory_iterator("Assets/Samples/battle")) {
    const std::string rules = Engine::Files::ReadText(file.path());
    for (std::sregex_iterator found(rules.begin(), rules.end(), change), end; found != end; ++found) {
      EXPECT_TRUE(moods.contains((*found)[1])) << (*found)[1];
    }
  }
  EXPECT_GT(moods.size(), 1u);
  EXPECT_EQ(Missing, std::set<std::string>());
}

// A part that a clip doesn't write stays as the clip before has left it, so all clips must write the same parts.
TEST_F(SampleContentTest, AllMovesOfCharactersAnimateTheSameParts) {
  std::map<std::set<std::string>, std::set<std::string>> movesByParts;
  for (const auto& file : std::filesystem::directory_iterator("Assets/characters/moves")) {
    std::set<std::string> parts;
    for (const Engine::ClipCurve& curve : Find<Engine::Clip>(file.path())->Curves) parts.insert(curve.Field);
    movesByParts[parts].insert(file.path().stem());
  }
  EXPECT_EQ(movesByParts.size(), 1u) << testing::PrintToString(movesByParts);
}

}  // namespace
}  // namespace Quib
