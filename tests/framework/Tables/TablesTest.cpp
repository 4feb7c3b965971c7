#include <gtest/gtest.h>

#include <sstream>

#include "engine/core/Log.h"
#include "framework/Tables/Unused/DeepCopy.h"
#include "framework/Tables/Unused/JsonHelper.h"
#include "framework/Tables/Unused/TableReader.h"

using namespace Morvent;

namespace {

std::string Shown(CSVReader reader) {  // "[a|b][c]"
  std::string text;
  while (auto record = reader.ReadLine()) {
    text += '[';
    for (const std::string& field : *record) text += (&field == &record->front() ? "" : "|") + field;
    text += ']';
  }
  return text;
}

TEST(CSVReader, TablesAreSplitIntoRecords) {
  for (auto [text, records] : {
           std::pair("a,b,c\n1,2,3\n", "[a|b|c][1|2|3]"),
           {"a,b,\n", "[a|b|]"},
           {"\"x,y\",z\n", "[x,y|z]"},
           {"\"say \"\"hi\"\"\",2\n", "[say \"hi\"|2]"},
           {"\"ab\"cd,e\n", "[abcd|e]"},
           {"ab\"c,d\n", "[ab\"c|d]"},
           {"a\"\"b,c\n", "[a\"\"b|c]"},
           {"\"line1\nline2\",x\n", "[line1\nline2|x]"},
           {"a\r\n\r\n\nb\n", "[a][b]"},
           {"\na,b\n", "[][a|b]"},
           {" \"a\" ,b\n", "[ \"a\" |b]"},
           {"\"\",x\n", "[|x]"},
           {"\"\"\"\",x\n", "[\"|x]"},
           {"a,b\r\nc,d", "[a|b][c|d]"},
           {",\n", "[|]"},
           {"\"open,\n", "[open,\n]"},
           {"", ""},
           {"\xEF\xBB\xBF\xC3\xA9", "[\xC3\xA9]"},
       }) {
    EXPECT_EQ(Shown(text), records);
  }
  EXPECT_EQ(Shown({"a;b,c;\"d;e\"", ';'}), "[a|b,c|d;e]");
  EXPECT_EQ(Shown({CSVReader::Escape("a \"b\",\n") + ",c"}), "[a \"b\",\n|c]");
}

TEST(CSVReader, CellsAreTrimmedAfterQuotesAreParsed) {
  std::istringstream reader("  a  , \"b\" \nrest");
  EXPECT_EQ(CSVReader::SplitCSVFields(reader, true), (std::vector<std::string>{"a", "\"b\""}));
  EXPECT_EQ(Shown(reader), "[rest]");
}

TEST(CSVReader, TextAssetsAreReadInTheirEncoding) {
  auto asset = [](std::string_view bytes) {
    auto made = Engine::CreateAsset<Engine::TextAsset>();
    made->Data.assign(bytes.begin(), bytes.end());
    return made;
  };
  using namespace std::string_view_literals;
  EXPECT_EQ(Shown(asset("\xC3\xA9,b")), "[\xC3\xA9|b]");
  EXPECT_EQ(Shown(asset("\xFF\xFE\xE9\0,\0b\0"sv)), "[\xC3\xA9|b]");
  EXPECT_EQ(Shown({asset("\xE9\0,\0b\0"sv), "UTF-16LE"}), "[\xC3\xA9|b]");
  EXPECT_EQ(Shown({asset("\xE9,b"), "ISO-8859-1"}), "[\xC3\xA9|b]");
  EXPECT_THROW(CSVReader(asset("a"), "no such"), Engine::NotSupportedError);
  EXPECT_FALSE(CSVReader(Engine::Ref<Engine::TextAsset>()).CanRead());
}

ENUM(Row, None, Red, Blue);
ENUM(Column, Speed, Weight = 5);

TEST(TableReader, NumbersAreReadInTheirUsualForms) {
  for (auto [cell, value] : {std::pair("1.5", 1.5f),
                             {" 2 ", 2},
                             {"(3)", -3},
                             {"1e3", 1000},
                             {"x", 0},
                             {"", 0},
                             {"-4", -4},
                             {"4-", -4},
                             {"+.5", 0.5f},
                             {"\"1,234.5\"", 1234.5f},
                             {"1.5x", 0},
                             {"--1", 0},
                             {"inf", 0},
                             {"- 1e-2", -0.01f},
                             {".", 0}}) {
    auto table = TableReader<>::ReadFromCSV("key,value\na," + std::string(cell));
    EXPECT_EQ(table.GetValue(0, 0), value) << cell;
  }
  struct Comma : std::numpunct<char> {
    char do_decimal_point() const override { return ','; }
    char do_thousands_sep() const override { return '.'; }
  };
  std::locale culture(std::locale::classic(), new Comma());
  EXPECT_EQ(TableReader<>::ReadFromCSV({"k;v\na;1.000,5", ';'}, culture).GetValue(0, 0), 1000.5f);
}

TEST(TableReader, CellsAreFoundByKey) {
  Engine::Log::Clear();
  auto table = TableReader<Row, Column>::ReadFromCSV("corner,weight,Speed\nRED,1,2\nblue,3,4\nRed,5,6\n");
  EXPECT_EQ(table.GetValue(Row::Red, Column::Weight), 1);
  EXPECT_EQ(table.GetValue(Row::Blue, Column::Speed), 4);
  EXPECT_EQ(table.GetValue(Row::Blue, 0), 3);
  EXPECT_EQ(table.GetValue(2, 1), 6);
  ASSERT_EQ(Engine::Log::Lines().size(), 1);
  EXPECT_EQ(Engine::Log::Lines()[0].Text, "Line key Red present more than once");
  EXPECT_THROW(table.GetValue(Row::None, 0), Engine::ArgumentError);
  EXPECT_THROW(table.GetValue(3, 0), Engine::OutOfRangeError);
  EXPECT_THROW(table.GetValue(0, -1), Engine::OutOfRangeError);
  EXPECT_EQ(TableReader<Row>::ReadFromCSV("k,v\nReddish,7").GetValue(Row::None, 0), 7);
}

TEST(TableReader, InvalidTablesAreRejected) {
  EXPECT_THROW(TableReader<>::ReadFromCSV(""), Engine::FormatError);
  EXPECT_THROW(TableReader<>::ReadFromCSV("a,b,c\n1,2,3,4"), Engine::FormatError);
  EXPECT_THROW(TableReader<>::ReadFromCSV("a,b\n").GetValue(0, 0), Engine::OutOfRangeError);
}

TEST(JsonHelper, JsonIsFormattedWithoutBreakingTexts) {
  for (auto [compact, formatted] : {
           std::pair(R"({"a":1,"b":[1,2]})", "{\n    \"a\": 1,\n    \"b\": [\n        1,\n        2\n    ]\n}"),
           {R"({})", "{\n    \n}"},
           {R"({"k":"x,{y}:z"})", "{\n    \"k\": \"x,{y}:z\"\n}"},
           {R"(["\",","\\",1])", "[\n    \"\\\",\",\n    \"\\\\\",\n    1\n]"},
       }) {
    EXPECT_EQ(JsonHelper::FormatJson(compact), formatted);
  }
  EXPECT_THROW(JsonHelper::FormatJson("}"), Engine::OutOfRangeError);
}

struct Wheel {
  int32_t Size = 0;
  RECORD(Wheel)
};
struct Cart {
  std::vector<std::shared_ptr<Wheel>> Wheels;
  int32_t Unwritten = 1;
  RECORD(Cart)
};
DESCRIBE(Wheel, void, Size);
DESCRIBE(Cart, void, Wheels);

TEST(DeepCopy, ADeepCopySharesNothingWithTheOriginal) {
  Cart cart{{std::make_shared<Wheel>(Wheel{4})}, 9};
  Cart copy = DeepCopy::Copy(cart);
  cart.Wheels[0]->Size = 5;
  EXPECT_EQ(copy.Wheels[0]->Size, 4);
  EXPECT_EQ(copy.Unwritten, 1);
}

}  // namespace
