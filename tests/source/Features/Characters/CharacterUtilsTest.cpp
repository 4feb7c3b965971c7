/*
 * Checks that listing the versions of a skill ends even where the links between them lead in a
 * circle or to a skill that doesn't exist. A small in-memory provider holds skills that each name
 * another one, and VersionsUpTo follows those names from a given skill.
 */
#include "source/Features/Characters/CharacterUtils.h"

#include <gtest/gtest.h>

#include <map>

#include "source/Battle/DataImport/Providers.h"
#include "source/Battle/Skills/Trigger.h"

namespace Quib {
namespace {

using Skill = std::shared_ptr<const Battle::ISkill>;

struct SkillShelf : Battle::IVadovSkillDataProvider {
  // The comparison without a fixed type lets GetSkill search with a string_view and make no string
  // for it.
  std::map<std::string, Skill, std::less<>> Skills;

  void Add(const std::string& id, const std::string& upgraded) {
    Skills[id] = std::make_shared<Battle::SkillImpl>(id, id, "", "", upgraded, "", 0, 0, "", Battle::ESkillType::Active,
                                                     std::vector<Battle::Trigger>());
  }
  const std::string& Version() const override { return _version; }
  // Returns a reference, so a failed search needs a lasting empty entry to refer to.
  const Skill& GetSkill(std::string_view id) override {
    const auto found = Skills.find(id);
    return found == Skills.end() ? _noSkill : found->second;
  }
  void GetSkills(const std::vector<std::string>&, std::vector<Skill>&) override {}
  void ClearCache() override {}
  Engine::Event<const std::string&>& OnErrorSkillFileNotFound() override { return _onError; }

 private:
  std::string _version;
  Engine::Event<const std::string&> _onError;
};

TEST(CharacterUtilsTest, CircularUpgradesOfASkillAreListedOnce) {
  SkillShelf shelf;
  shelf.Add("jab_1", "lost");
  shelf.Add("jab_2", "jab_1");
  shelf.Add("kick_1", "kick_2");
  shelf.Add("kick_2", "kick_1");
  shelf.Add("kick_3", "kick_2");
  const auto versions = [&](const char* id) {
    std::string ids;
    for (const Skill& skill : CharacterUtils::VersionsUpTo(shelf.GetSkill(id), shelf)) ids += skill->Id + " ";
    return ids;
  };
  // The chain ends at "lost", which isn't on the shelf and leaves no empty entry in the list.
  EXPECT_EQ(versions("jab_2"), "jab_2 jab_1 ");
  // From kick_1 the link leads back to kick_2, which is already listed, so the list ends there.
  EXPECT_EQ(versions("kick_3"), "kick_3 kick_2 kick_1 ");
  EXPECT_EQ(versions("none"), "");
}

}  // namespace
}  // namespace Quib
