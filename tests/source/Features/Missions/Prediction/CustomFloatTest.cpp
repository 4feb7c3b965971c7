// If this number calculated differently from the server's, the predicted rewards would be wrong. Each case holds
// mantissa and exponent.

#include "source/Features/Missions/Prediction/CustomFloat.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/Error.h"

using Quib::Prediction::CustomFloat;

namespace {

std::string Show(CustomFloat number) { return std::to_string(number.Value) + "e" + std::to_string(number.Exponent()); }

}  // namespace

TEST(CustomFloatTest, NumbersKeepTheServersDigits) {
  const struct {
    CustomFloat Result;
    const char* Expected;
  } cases[] = {
      {CustomFloat(5, -7), "0e-6"},
      {CustomFloat(5, 12), "500e10"},
      {CustomFloat(7, INT32_MIN), "0e-6"},
      {CustomFloat(0.13f), "129999e-6"},
      {CustomFloat(0.13), "130000e-6"},
      {CustomFloat(INFINITY), "-9223372036854775808e-6"},
      {CustomFloat(1e300), "9223372036854775807e-6"},
      {CustomFloat(double(NAN)), "0e-6"},
      {CustomFloat(12, -1).Ceiling(), "2e0"},
      {CustomFloat(-15, -1).Ceiling(), "-1e0"},
      {CustomFloat(20, -1).Ceiling(), "2e0"},
      {CustomFloat(3, 2).Ceiling(), "3e2"},
      {CustomFloat(3, 2) + 1, "301e0"},
      {1 - CustomFloat(5, -1), "5e-1"},
      {-CustomFloat(3, 2), "-3e2"},
      {CustomFloat(25, -1) * 3, "75e-1"},
      {CustomFloat(25, -4) * CustomFloat(25, -4), "6e-6"},
      {CustomFloat(333333, -6) * 12750.0f, "4249995520e-6"},
      {CustomFloat(INT64_MAX) + 1, "-9223372036854775808e0"},
      {CustomFloat(INT64_MAX) * 2, "-2e0"},
      {CustomFloat(1) / 3, "333333e-6"},
      {CustomFloat(-2) / 3, "-666666e-6"},
      {CustomFloat(43200000) / 86400000, "500000e-6"},
      {CustomFloat(1) / 0, "0e-6"},
      {CustomFloat(INT64_MIN) / -1, "-9223372036854775808e0"},
      {CustomFloat::Min(CustomFloat(1000000, -6), 1), "1000000e-6"},
      {CustomFloat::Max(1, CustomFloat(1000000, -6)), "1e0"},
  };
  for (const auto& [result, expected] : cases) EXPECT_EQ(Show(result), expected);
  EXPECT_EQ(CustomFloat(1), CustomFloat(1000000, -6));
  EXPECT_EQ(CustomFloat(-1).CompareTo(CustomFloat(-11, -1)), 1);
}

TEST(CustomFloatTest, IntegersAreTruncatedAndLimited) {
  EXPECT_EQ(CustomFloat(-15, -1).ToLong(), -1);
  EXPECT_EQ(CustomFloat(3, 2).ToInt(), 300);
  EXPECT_EQ(CustomFloat(2147483648).ToInt(true), INT32_MAX);
  testing::internal::CaptureStdout();
  EXPECT_EQ(CustomFloat(3, 10).ToInt(), INT32_MAX);
  EXPECT_NE(testing::internal::GetCapturedStdout().find("Int32 overflow. longValue = 30000000000."), std::string::npos);
}

TEST(CustomFloatTest, NumbersAreWrittenAndRead) {
  EXPECT_EQ(CustomFloat(500000, -6).ToParseableString(), "cf(5,-1)");
  EXPECT_EQ(CustomFloat(500000, -6).ToString(), "0.500000");
  EXPECT_EQ(CustomFloat(25, 1).ToString("F2"), "250.00");
  EXPECT_EQ(Show(CustomFloat::Parse("a cf( +5 , -1 ) b")), "5e-1");

  for (const char* text :
       {"", "5", "cf(5;-1)", "cf(5,-1", "cf(,1)", "cf(5,1x)", "cf(99999999999999999999,0)", "cf(1,4294967296)"}) {
    CustomFloat result = 7;
    EXPECT_FALSE(CustomFloat::TryParse(text, result)) << text;
    EXPECT_EQ(Show(result), "0e0") << text;
  }
  EXPECT_THROW(CustomFloat::Parse(""), Engine::MissingArgumentError);
  EXPECT_THROW(CustomFloat::ParseArray({"cf(1,0)", "1"}), Engine::FormatError);
}
