/*
 * Checks the small helpers that turn values into what the screen shows: patterns, numbers, sizes,
 * colours, badges, type names and sprites, along with flags, tags, primes and a camera offset.
 * Most tests run a table of inputs against expected results, with the edge cases beside the plain
 * ones. Bad input is expected to give a fallback, such as the unchanged pattern, magenta or an
 * empty badge, instead of an exception. The log and the device facts are shared state, so the
 * tests set them up before they check.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/core/DateTime.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "source/Common/Util/ColorHelper.h"
#include "source/Common/Util/EnumExtensions.h"
#include "source/Common/Util/ObjectPool.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TypeFormat.h"
#include "source/Common/Util/Unused/PrimeNumberUtil.h"
#include "source/Features/Characters/CharacterUtils.h"
#include "source/Features/Home/Unused/CityBuilderUtils.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

using namespace Quib;

TEST(StringUtilsTest, AnInvalidPatternIsLoggedAndShown) {
  EXPECT_EQ(StringUtils::TryFormat("{0} of {1}", 3, "5"), "3 of 5");
  Engine::Log::Clear();
  // {1} has no parameter here, so the pattern itself is returned and an error is logged.
  EXPECT_EQ(StringUtils::TryFormat("{0} of {1}", 3), "{0} of {1}");
  EXPECT_EQ(StringUtils::TryFormat("50 {percent}", 3, true), "50 {percent}");
  auto lines = Engine::Log::Lines();
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0].Level, Engine::Severity::Error);
  EXPECT_TRUE(lines[0].Text.starts_with("[StringUtils.cpp] [TryFormatList()] [L ")) << lines[0].Text;
  EXPECT_TRUE(lines[0].Text.ends_with("Failed to format string {0} of {1} with parameters: '3'")) << lines[0].Text;
  EXPECT_TRUE(lines[1].Text.ends_with("with parameters: '3', 'True'")) << lines[1].Text;
}

// Whatever a translator writes as a pattern, the screen shows a text of a reasonable length.
TEST(StringUtilsTest, AnyPatternIsHandledWithoutACrash) {
  for (const char* pattern : {"{", "}", "{}", "{0", "{9}", "{-1}", "{99999999999}", "{0,-2147483648}", "{0,2147483647}",
                              "{0:D999}", "{0:Q}", "{0:{1}}", "{ 0 }", "{1:yyyy'", "\xFF{0}", "{0:\\"}) {
    EXPECT_LT(StringUtils::TryFormat(pattern, 12.5, Engine::DateTime()).size(), 1100u) << pattern;
  }
  static constexpr std::string_view signs = "{{}}01,:;-+. #%'\"\\NFDXPyMdHs";
  // The fixed seed yields the same 5000 patterns in each run, so a failure can be repeated.
  std::mt19937 random(1);
  for (int32_t i = 0; i < 5000; ++i) {
    std::string pattern = "{0:";
    for (uint32_t length = random() % 12; length > 0; --length) pattern += signs[random() % signs.size()];
    pattern += "}";
    for (const Engine::Any& value : {Engine::Any(-3), Engine::Any(1e300), Engine::Any(Engine::DateTime()),
                                     Engine::Any(Engine::TimeSpan()), Engine::Any("x"), Engine::Any()}) {
      EXPECT_LT(StringUtils::TryFormat(pattern, value).size(), 3000u) << pattern;
    }
  }
}

TEST(StringUtilsTest, LargeNumbersAreAbbreviated) {
  struct {
    std::string Digits;
    int32_t MinLength, Decimals;
    std::string Short;
  } cases[] = {
      {"999", 4, 1, "999"},
      {"100", 2, 1, "100"},
      {"1000", 4, 1, "1k"},
      {"5678", 4, 1, "5.6k"},
      {"5078", 4, 1, "5k"},
      {"5078", 4, 2, "5.07k"},
      {"1005", 4, 2, "1k"},
      {"123456", 7, 1, "123,456"},
      {"12345", 4, 1, "12.3k"},
      {"1234567", 4, 1, "1.2M"},
      {"2147483647", 4, 1, "2147.4M"},
      {"", 4, 1, ""},
  };
  // Decimals are cut, not rounded, and zeros at the end are dropped: 5678 gives 5.6k, and 5078
  // gives 5k with one decimal but 5.07k with two. A number with fewer digits than MinLength is
  // written out with commas, as 123456 is for 7.
  for (const auto& [digits, minLength, decimals, text] : cases) {
    EXPECT_EQ(StringUtils::ToUnitPresentation(digits, minLength, 0, decimals), text) << digits;
  }
  // Above the third argument the decimals are left out: 12345 exceeds 9999 and gives 12k, while
  // 5678 keeps its decimal.
  EXPECT_EQ(StringUtils::ToUnitPresentation(12345, 4, 9999), "12k");
  EXPECT_EQ(StringUtils::ToUnitPresentation(5678, 4, 9999), "5.6k");
  EXPECT_EQ(StringUtils::ToUnitPresentationCommaOnly(-1234567), "-1,234,567");
  EXPECT_EQ(StringUtils::ToUnitPresentationCommaOnly("1234567"), "1,234,567");
  EXPECT_EQ(StringUtils::ToUnitPresentationCommaOnly("999"), "999");
}

TEST(StringUtilsTest, FileSizesChangeTheirUnitAtAThousand) {
  struct {
    int64_t Value;
    int32_t Decimals;
    std::string Text;
  } cases[] = {
      {0, 1, "0.0 bytes"},      {999, 1, "999.0 bytes"},   {1000, 1, "1.0 KB"},      {1023, 1, "1.0 KB"},
      {1048576, 0, "1 MB"},     {-2048, 1, "-2.0 KB"},     {1023948, 1, "999.9 KB"}, {1023949, 1, "1.0 MB"},
      {INT64_MAX, 1, "8.0 EB"}, {INT64_MIN, 1, "-8.0 EB"},
  };
  // The unit changes once the rounded number would reach 1000, but each unit is 1024 of the one
  // before. 1000 / 1024 = 0.98 shows as 1.0 KB. 1023948 bytes are 999.949 KB and stay in KB, while
  // one byte more would round to 1000.0 and moves on to MB. INT64_MIN has no positive counterpart
  // in 64 bits, so it is a case of its own.
  for (const auto& [value, decimals, text] : cases) EXPECT_EQ(StringUtils::GetParsedSize(value, decimals), text);
}

TEST(StringUtilsTest, JsonFitsOneLine) {
  // Line breaks, repeated spaces and the commas before closing brackets go, but the single space
  // before a colon stays.
  EXPECT_EQ(StringUtils::FormatJsonForAnalytics(" {\r\n  \"a\": [ 1,\n\t 2,\n ],  \"b\": { \"c\" : 3, }\n}\n"),
            "{\"a\": [1, 2], \"b\": {\"c\" : 3}}");
  EXPECT_EQ(StringUtils::FormatWithColor("Hi", "red"), "<color=red>Hi</color>");
  EXPECT_TRUE(StringUtils::Contains("Ärger", "ÄRG", true));
  EXPECT_FALSE(StringUtils::Contains("Ärger", "ÄRG"));
}

TEST(ColorHelperTest, ColoursCanBeParsedFromNumbersAndTexts) {
  Engine::Color magenta{1, 0, 1, 1};
  struct {
    std::string Text;
    Engine::Color Color;
  } cases[] = {
      {"#FF000080", {1, 0, 0, 128 / 255.0f}},
      {"00ff00", {0, 1, 0, 1}},
      {"#0000FF", {0, 0, 1, 1}},
      {"#F00", magenta},
      {"", magenta},
      {"0000FF00000", magenta},
      {"00GG00", magenta},
      {"#0000F", {0, 0, 0, 1}},
      {"0000FF0", {0, 0, 1, 1}},
  };
  // Magenta marks a text that can't be read, which includes the three-digit form. Odd lengths are
  // partly accepted: a single fifth digit adds no blue, and a seventh digit is ignored.
  for (const auto& [text, color] : cases) EXPECT_EQ(ColorHelper::FromHex(text), color) << text;
  // The bytes are read as red, green, blue and alpha, so the alpha is 0 here unless the flag makes
  // the colour opaque.
  EXPECT_EQ(ColorHelper::FromInt32(0xFF000000), (Engine::Color{1, 0, 0, 0}));
  EXPECT_EQ(ColorHelper::FromInt32(0xFF000000, true), (Engine::Color{1, 0, 0, 1}));
  EXPECT_EQ(ColorHelper::FromIntNoAlpha(0x00FF), (Engine::Color{0, 0, 1, 1}));
}

TEST(InGameNotificationUtilsTest, ABadgesTextFits) {
  using Badge = InGameNotificationUtils::Badge;
  EXPECT_EQ(InGameNotificationUtils::Format(0), Badge());
  EXPECT_EQ(InGameNotificationUtils::Format(3), Badge{"3"});
  // Without a second argument the limit is 3: the limit itself is shown as it is, and anything
  // above it gets a plus.
  EXPECT_EQ(InGameNotificationUtils::Format(5), Badge{"3+"});
  EXPECT_EQ(InGameNotificationUtils::FormatSingle(-1), Badge{"!"});
  EXPECT_EQ(InGameNotificationUtils::FormatSingleValue(0), "");
  EXPECT_EQ(InGameNotificationUtils::FormatClaimable(true), Badge{"v"});
  EXPECT_EQ(InGameNotificationUtils::FormatClaimable(-1), Badge());
  struct Item {
    int32_t Quantity;
  };
  // The number comes from the item's Quantity. A negative quantity or a null item gives an empty
  // badge.
  EXPECT_EQ(InGameNotificationUtils::Format(std::make_shared<Item>(7), 6), Badge{"6+"});
  EXPECT_EQ(InGameNotificationUtils::Format(std::make_shared<Item>(-1), 6), Badge());
  EXPECT_EQ(InGameNotificationUtils::Format(std::shared_ptr<Item>(), 6), Badge());
}

TEST(PrimeNumberUtilTest, TheFirstPrimesAreReturned) {
  EXPECT_EQ(PrimeNumberUtil::GeneratePrimeNumbers(0), std::vector<uint32_t>());
  EXPECT_EQ(PrimeNumberUtil::GeneratePrimeNumbers(1), std::vector<uint32_t>{2});
  // The argument is how many primes to return, not an upper bound.
  EXPECT_EQ(PrimeNumberUtil::GeneratePrimeNumbers(6), (std::vector<uint32_t>{2, 3, 5, 7, 11, 13}));
  EXPECT_EQ(PrimeNumberUtil::GeneratePrimeNumbers(7021).size(), 7021u);
  EXPECT_EQ(PrimeNumberUtil::GeneratePrimeNumbers(10000).back(), 104729u);
}

enum class Sides { None = 0, Left = 1, Right = 2, Both = 3 };
TEST(EnumExtensionsTest, AFlagCountsWithAllItsBits) {
  EXPECT_TRUE(EnumExtensions::Any(Sides::Left, Sides::Right, Sides::Left));
  // A flag counts when all its bits are set: Left has one of the two bits of Both, so it doesn't
  // match. With no flags listed, Any is false and All is true. None has no bits and is thus always
  // contained.
  EXPECT_FALSE(EnumExtensions::Any(Sides::Left, Sides::Both));
  EXPECT_FALSE(EnumExtensions::Any(Sides::Both));
  EXPECT_TRUE(EnumExtensions::All(Sides::Both, Sides::Right, Sides::None));
  EXPECT_FALSE(EnumExtensions::All(Sides::Left, Sides::Left, Sides::Right));
  EXPECT_TRUE(EnumExtensions::All(Sides::None));
}

TEST(CharacterUtilsTest, TheFirstTagOfAKindIsUsed) {
  std::vector<std::string> tags{"tag_archetype_tank", "group_region_north", "group_region_south"};
  EXPECT_EQ(CharacterUtils::GetCharacterRegionTag(tags), "group_region_north");
  EXPECT_EQ(CharacterUtils::GetCharacterArchetypeTag(tags), "tag_archetype_tank");
  EXPECT_EQ(CharacterUtils::GetCharacterRegionTag({}), "");
}

TEST(CityBuilderUtilsTest, OnNarrowScreensTheCameraPointsToTheLeft) {
  struct {
    int32_t Width, Height;
    float X;
  } cases[] = {{1600, 1200, 0.43f}, {1200, 1600, 0.43f}, {1920, 1080, 1}, {3000, 1000, 1}, {2160, 1440, 0.64375f}};
  // The shift is 0 from 16:9 on and -0.57 at 4:3 or narrower, linear in between. 2160 x 1440 is
  // 1.5, which is 0.625 of the way from 16:9 to 4:3, so X becomes 1 - 0.57 * 0.625 = 0.64375.
  for (auto [width, height, x] : cases) {
    Engine::Device().ScreenWidth = width;
    Engine::Device().ScreenHeight = height;
    auto moved = CityBuilderUtils::AppendAspectRatioDependentCameraOffset({1, 5});
    EXPECT_NEAR(moved.X, x, 1e-5f) << width;
    EXPECT_EQ(moved.Y, 5);
  }
}

TEST(TypeFormatTest, TypeNamesOmitTheNamespace) {
  EXPECT_EQ(TypeFormat::GetBeautifiedTypeName(typeid(CharacterUtils)), "CharacterUtils");
  // Namespaces are removed inside template arguments too, and the standard string keeps its short
  // name.
  EXPECT_EQ(TypeFormat::GetBeautifiedTypeName(typeid(ObjectPool<std::pair<std::string, Engine::Color>>)),
            "ObjectPool<pair<string, Color>>");
}

TEST(SpriteHelperTest, SpritesAreCreatedFromLoadedTextures) {
  auto texture = Engine::CreateAsset<Engine::Texture>();
  texture->Name = "map";
  texture->Width = 40;
  auto whole = SpriteHelper::CreateSpriteFromAsset(texture);
  ASSERT_TRUE(whole);
  EXPECT_EQ(whole->Name, "map");
  // The height was not set above and counts as 1.
  EXPECT_EQ(whole->Rect, (Engine::Rect{0, 0, 40, 1}));
  EXPECT_EQ(SpriteHelper::CreateSpriteFromAsset(whole), whole);
  EXPECT_EQ(SpriteHelper::GetTextureFromAsset(whole), texture);

  auto atlas = Engine::CreateAsset<Engine::Atlas>();
  atlas->Sprites["map"] = whole;
  Engine::Ref<Engine::Sprite> result;
  EXPECT_TRUE(SpriteHelper::TryLoadSpriteFromAsset(atlas, "map", result));
  EXPECT_EQ(result, whole);
  // True says that the asset is of a kind that can be searched, not that the sprite was found, so
  // callers must check the result as well.
  EXPECT_TRUE(SpriteHelper::TryLoadSpriteFromAsset(atlas, "sea", result));
  EXPECT_FALSE(result);
  // Filled again to show that a failed call empties the result and leaves no old sprite behind.
  result = whole;
  EXPECT_FALSE(SpriteHelper::TryLoadSpriteFromAsset(Engine::CreateAsset<Engine::TextAsset>(), "map", result));
  EXPECT_FALSE(result);
  EXPECT_FALSE(SpriteHelper::TryLoadSpriteFromAsset(nullptr, "map", result));
}
