#include "engine/core/Text.h"

#include <gtest/gtest.h>

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"

using namespace Engine;

TEST(Text, ValuesAreFormatted) {
  struct Case {
    const char* Pattern;
    Any Value;
    const char* Wanted;
  } cases[] = {
      {"{0}", "x", "x"},
      {"{0}", Any(), ""},
      {"{{{0}}}", 5, "{5}"},
      {"{0}", true, "True"},
      {"{0}|{0}", 1.5f, "1.5|1.5"},
      {"{0,4}|{0,-3}|", 7, "   7|7  |"},
      {"{0:N0}", 1234567, "1,234,567"},
      {"{0:N0}", -999.5, "-1,000"},
      {"{0:n1}", 1000, "1,000.0"},
      {"{0:N0}", INT64_MIN, "-9,223,372,036,854,775,808"},
      {"{0:F1}", 0.25, "0.3"},
      {"{0:F2}", 2.675, "2.68"},
      {"{0:F2}", 1.005 * 100, "100.50"},
      {"{0:F0}", 0.5, "1"},
      {"{0:F0}", 0.4, "0"},
      {"{0:F1}", -0.04, "0.0"},
      {"{0:F1}", 9.96f, "10.0"},
      {"{0:F2}", 1e20, "100000000000000000000.00"},
      {"{0:F3}", 0.00096, "0.001"},
      {"{0:D2}", 7, "07"},
      {"{0:D3}", -7, "-007"},
      {"{0:X4}", 255, "00FF"},
      {"{0:x}", -1, "ffffffff"},
      {"{0:P1}", 0.125, "12.5%"},
      {"{0:00.00}", 3.14159, "03.14"},
      {"{0:00.00}", 123.456, "123.46"},
      {"{0:#%}", 0.125f, "13%"},
      {"{0:#%}", 0, "%"},
      {"{0:0.####%}", 0.15f, "15%"},
      {"{0:#0.####%}", 0.123456, "12.3456%"},
      {"{0:0.##} %", 12.5, "12.5 %"},
      {"{0:0.##}", 3.0, "3"},
      {"{0:#,##0}", 1234567.8, "1,234,568"},
      {"{0:#,##0}", 5, "5"},
      {"{0:+0;-0;none}", 5, "+5"},
      {"{0:+0;-0;none}", -5, "-5"},
      {"{0:+0;-0;none}", 0, "none"},
      {"{0:0 'points'}", 3, "3 points"},
      {"{0:000-000}", 123456, "123-456"},
      {"{0:N0}", "text", "text"},
      {"{0:yyyy-MM-dd}", DateTime::FromUnixSeconds(0), "1970-01-01"},
      {"{0:hh:mm:ss}", TimeSpan::Seconds(3661), "01:01:01"},
  };
  for (const Case& c : cases) EXPECT_EQ(Format(c.Pattern, c.Value), c.Wanted) << c.Pattern;
  EXPECT_EQ(Format("{1} of {0}", "ten", 3), "3 of ten");
}

TEST(Text, InvalidFormatPatternsAreRejected) {
  for (const char* pattern : {"{1}", "{", "}", "{}", "{x}", "{0", "{0,x}", "{-1}", "{0:Q}", "{0 1}", "{99999999999}"}) {
    EXPECT_THROW(Format(pattern, 5), FormatError) << pattern;
  }
}

TEST(Text, LettersOfAllScriptsChangeCase) {
  EXPECT_EQ(ToUpper("straße éλж z1"), "STRAßE ÉΛЖ Z1");
  EXPECT_EQ(ToLower("ÉΛЖ İ"), "éλж i");
  EXPECT_EQ(ToLower("A\xFF\xC3"), "a\xFF\xC3");  // invalid bytes are kept
}

TEST(Text, TextsAreComparedByCodeUnit) {
  EXPECT_EQ(CompareText("B", "a"), -1);
  EXPECT_EQ(CompareText("B", "a", true), 1);
  EXPECT_EQ(CompareText("ÉT", "ét", true), 0);
  EXPECT_EQ(CompareText("ab", "a"), 1);
  EXPECT_EQ(CompareText("😀", "\uFF5E"), -1);  // its first unit is 0xD83D
}

TEST(Text, Utf16KeepsLettersAndReplacesBrokenPairs) {
  EXPECT_EQ(ToUtf16("a😀é").size(), 4u);
  EXPECT_EQ(FromUtf16(ToUtf16("a😀é")), "a😀é");
  EXPECT_EQ(FromUtf16(ToUtf16("a😀").substr(0, 2)), "a\uFFFD");
}

TEST(Text, ColorsAreParsed) {
  EXPECT_EQ(ParseColor("#0F8"), (Color{0, 1, 0x88 / 255.0f, 1}));
  EXPECT_EQ(ParseColor("#00ff0000"), (Color{0, 1, 0, 0}));
  EXPECT_EQ(ParseColor("Red"), (Color{1, 0, 0, 1}));
  for (const char* text : {"", "#", "#12", "#12345", "#GG0000", "FF0000", "#123456789"}) EXPECT_FALSE(ParseColor(text));
  EXPECT_EQ(ColorText({1, 0.5f, 2, 0}), "FF80FF");
}

TEST(Text, AddressesAreEscaped) {
  EXPECT_EQ(EscapeUrl("a b/ü?&~"), "a%20b%2F%C3%BC%3F%26~");
  EXPECT_EQ(EscapeUrl("http://x/a b?c=d&e#f", true), "http://x/a%20b?c=d&e#f");
  EXPECT_EQ(UnescapeUrl("a%20b%2f%C3%BC+%zz%4"), "a b/ü+%zz%4");
}
