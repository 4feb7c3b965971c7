#include "tests/support/BattleOracle.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>

namespace BattleOracle {

static std::vector<std::string> RunLines(const std::string& arguments) {
  FILE* output = popen(("python3 tests/support/battle_oracle.py " + arguments).c_str(), "r");
  if (!output) throw std::runtime_error("The oracle can't be started.");
  std::string text;
  char buffer[65536];
  while (size_t count = fread(buffer, 1, sizeof buffer, output)) text.append(buffer, count);
  if (pclose(output) != 0) throw std::runtime_error("The oracle failed: " + arguments);
  std::vector<std::string> lines;
  for (size_t start = 0; start < text.size();) {
    size_t end = text.find('\n', start);
    lines.push_back(text.substr(start, end - start));
    start = end + 1;
  }
  return lines;
}

static std::string Setting(const char* name, const char* otherwise) {
  const char* value = std::getenv(name);
  return value ? value : otherwise;
}

std::vector<Case> RandomCases() {
  std::vector<Case> cases;
  for (const std::string& line :
       RunLines("cases " + Setting("ORACLE_CASES", "2000") + " " + Setting("ORACLE_SEED", "7"))) {
    size_t sign = line.find(" = ");
    cases.push_back({line.substr(0, sign), line.substr(sign + 3)});
  }
  return cases;
}

std::vector<Case> Calculate(const std::vector<std::string>& commands) {
  std::string path =
      (std::filesystem::temp_directory_path() / ("battle_oracle_" + std::to_string(getpid()) + ".txt")).string();
  std::ofstream file(path);
  for (const std::string& command : commands) file << command << '\n';
  file.close();
  std::vector<std::string> results = RunLines("batch < " + path);
  std::filesystem::remove(path);
  if (results.size() != commands.size()) throw std::runtime_error("The oracle's response is incomplete.");
  std::vector<Case> cases;
  for (size_t i = 0; i < commands.size(); ++i) cases.push_back({commands[i], results[i]});
  return cases;
}

// Messages about overflows go to the standard output, so the results are printed there, too, and the messages between
// them are counted.
void Compare(const std::vector<Case>& cases, const std::function<std::string(const Words& command)>& evaluate) {
  testing::internal::CaptureStdout();
  for (const Case& one : cases) {
    std::string result = evaluate(Split(one.Command, ' '));
    std::printf("= %s\n", result.c_str());
  }
  int overflows = 0;
  size_t next = 0;
  for (const std::string& line : Split(testing::internal::GetCapturedStdout(), '\n')) {
    if (!line.starts_with("= ")) {
      overflows += line.starts_with("[CustomFloat.cpp] ");
      continue;
    }
    const Case& one = cases[next++];
    std::string result = line.substr(2) + (overflows ? " !" + std::to_string(overflows) : "");
    overflows = 0;
    if (!one.IsOpen()) EXPECT_EQ(result, one.Result) << one.Command;
  }
  EXPECT_EQ(next, cases.size());
}

Words Split(const std::string& text, char separator) {
  Words words;
  std::stringstream stream(text);
  for (std::string word; std::getline(stream, word, separator);) words.push_back(word);
  return words;
}

Quib::Battle::CustomFloat Decimal(const std::string& text) {
  if (text.starts_with("cf(")) return Quib::Battle::CustomFloat::Parse(text);
  size_t comma = text.find(',');
  return {std::stoll(text), comma == std::string::npos ? 0 : std::stoi(text.substr(comma + 1))};
}

std::string Show(Quib::Battle::CustomFloat number) {
  return std::to_string(number.Value) + "," + std::to_string(number.Exponent());
}

}  // namespace BattleOracle
