/*
 * Checks how the text of a configuration property is read as a flag, a number or a list, and how a
 * type chooses among properties that share a key. Text that can't be converted gives false, zero
 * or an empty list instead of an error. The tests of the second half share a type with six prices
 * that differ in their tags, and one property with another key.
 */
#include "sdk/remoteconfig/ConfigType.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"
#include "engine/core/Text.h"

namespace Kestrix::RemoteConfig {
namespace {

TEST(ConfigPropertyTest, APropertyConvertsToEachType) {
  struct Case {
    const char* Value;
    const char* Expected;  // as a flag, an integer and a number
  };
  // The flag is true for the word TRUE, even with blanks around it, but not for 1. An integer may
  // have blanks and a sign, but no fraction, and must fit into 32 bits, so 1.9 and 3000000000 give
  // 0. Numbers also accept separators for thousands, an exponent, a currency sign, and parentheses
  // or a trailing minus for negative values.
  const Case cases[] = {{"", "False 0 0"},
                        {" TRUE ", "True 0 0"},
                        {"1", "False 1 1"},
                        {" +12 ", "False 12 12"},
                        {"1.9", "False 0 1.9"},
                        {"1,234.5", "False 0 1234.5"},
                        {"(12)", "False 0 -12"},
                        {"7-", "False 0 -7"},
                        {"-¤5", "False 0 -5"},
                        {"1e3", "False 0 1000"},
                        {"3000000000", "False 0 3000000000"},
                        {"inf", "False 0 0"},
                        {"1 2", "False 0 0"},
                        {"--1", "False 0 0"}};
  for (const auto& [value, expected] : cases) {
    ConfigProperty property{.value = value};
    EXPECT_EQ(
        Engine::Format("{0} {1} {2}", property.GetValueAsBool(), property.GetValueAsInt(), property.GetValueAsDouble()),
        expected)
        << value;
  }
}

TEST(ConfigPropertyTest, PropertiesCanContainLists) {
  ConfigProperty property{.value = R"([1.9, "2", null, {}])"};
  EXPECT_EQ(ConfigProperty::ParseJson(R"({"a": 1})", "a"), Engine::Any(int64_t(1)));
  // Asking a list for a key throws, while the list conversions below answer unsuitable text with
  // an empty list.
  EXPECT_THROW(ConfigProperty::ParseJson(property.value, "a"), Engine::InvalidOperationError);
  // Within a list 1.9 becomes 1, whereas the single value 1.9 above reads as the integer 0. Null
  // and {} keep their places as 0, so the positions still match.
  EXPECT_EQ(property.GetValueAsIntList(), (std::vector<int32_t>{1, 2, 0, 0}));
  EXPECT_EQ(property.GetValueAsDoubleList(), (std::vector<double>{1.9, 2, 0, 0}));
  EXPECT_EQ(property.GetValueAsStringList(), (std::vector<std::string>{"1.9", "2", "", ""}));
  for (const char* damaged : {"", "[1,", "7", R"({"a": 1})"}) {
    EXPECT_TRUE(ConfigProperty{.value = damaged}.GetValueAsIntList().empty()) << damaged;
  }
  using Numbers = std::vector<int32_t>;
  EXPECT_EQ(ConfigProperty{.value = "[3, 4]"}.GetValue<Numbers>(), (Numbers{3, 4}));
  // One unsuitable element empties the whole result here; it doesn't become 0.
  EXPECT_EQ(ConfigProperty{.value = R"(["x"])"}.GetValue<Numbers>(), Numbers());
}

struct TaggedConfigType : testing::Test {
  static std::shared_ptr<ConfigProperties> Properties() {
    auto properties = std::make_shared<ConfigProperties>();
    for (const auto& [id, tags] : std::vector<std::pair<const char*, std::vector<std::string>>>{
             {"all", {}}, {"A", {"a"}}, {"B", {"b"}}, {"AB", {"a", "b"}}, {"C", {"c"}}, {"AC", {"a", "c"}}}) {
      properties->push_back({.key = "price", .id = id, .tags = tags});
    }
    properties->push_back({.key = "other", .id = "other", .tags = {"a"}});
    return properties;
  }
  ConfigType Type{"Shop", Properties()};
};

TEST_F(TaggedConfigType, ThePropertyWithTheBestMatchingTagsIsChosen) {
  // A property qualifies only if the filter contains all its tags: for a alone AB is out, and A is
  // chosen. Tags that no property has, such as x, do no harm. More matching tags win. Where the
  // number is equal, as for B and C with the filter b, c, the property whose tag comes later in
  // the filter is chosen.
  const std::pair<ConfigType::Filter, const char*> cases[] = {
      {{}, "all"},       {{"x"}, "all"},          {{"a"}, "A"},       {{"a", "b"}, "AB"},
      {{"b", "x"}, "B"}, {{"a", "x", "b"}, "AB"}, {{"c", "a"}, "AC"}, {{"x", "c"}, "C"},
      {{"b", "c"}, "C"}, {{"a", "b", "c"}, "AC"}, {{"b", "a"}, "AB"}};
  for (const auto& [filter, expected] : cases) {
    const ConfigProperty* chosen = Type.GetConfigProperty("price", filter);
    EXPECT_EQ(chosen ? chosen->id : "none", expected) << Engine::Json::Write(filter);
  }
  ConfigType::Filter many(40);
  for (size_t i = 0; i < many.size(); ++i) many[i] = std::to_string(i);
  // The only match is the last of 40 tags, further back than 32 bits could mark with one bit per
  // tag.
  many.back() = "c";
  EXPECT_EQ(Type.GetConfigProperty("price", many)->id, "C");
  // The property exists, but it has the tag a, which the empty filter lacks.
  EXPECT_FALSE(Type.ExistsConfigProperty("other"));
  EXPECT_FALSE(Type.ExistsConfigProperty("unknown", {"a"}));
}

TEST_F(TaggedConfigType, OnlyPropertiesWithAllTagsAreListed) {
  auto ids = [](const ConfigProperties& properties) {
    std::string text;
    for (const ConfigProperty& property : properties) text += property.id + " ";
    return text;
  };
  EXPECT_EQ(ids(Type.GetAllConfigProperties()), "all A B AB C AC other ");
  // With an empty list of tags the untagged property is left out, unlike in the call without
  // arguments.
  EXPECT_EQ(ids(Type.GetAllConfigProperties({}, {})), "A B AB C AC other ");
  // Here the rule is the reverse of the choice above: a property needs all tags of the filter and
  // may have more, so AB and AC are listed for a.
  EXPECT_EQ(ids(Type.GetAllConfigProperties("price", {"a"})), "A AB AC ");
  EXPECT_TRUE(ConfigType("Unknown").GetAllConfigProperties().empty());
}

}  // namespace
}  // namespace Kestrix::RemoteConfig
