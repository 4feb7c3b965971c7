#include "tests/support/BattleOracle.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <stdexcept>

namespace BattleOracle {

static std::vector<std::string> RunLines(const std::string& arguments) {
  FILE* output = popen(("python3 tests/support/battle_oracle.py " + arguments).c_str(), "r");
  if (!output) throw std::runtime_error("The oracle does not start.");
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

std::vector<Case> RandomCases(int count, int seed) {
  std::vector<Case> cases;
  for (const std::string& line : RunLines("cases " + std::to_string(count) + " " + std::to_string(seed))) {
    size_t sign = line.find(" = ");
    cases.push_back({line.substr(0, sign), line.substr(sign + 3)});
  }
  return cases;
}

std::vector<Case> Answer(const std::vector<std::string>& commands) {
  std::string path =
      (std::filesystem::temp_directory_path() / ("battle_oracle_" + std::to_string(getpid()) + ".txt")).string();
  std::ofstream file(path);
  for (const std::string& command : commands) file << command << '\n';
  file.close();
  std::vector<std::string> results = RunLines("batch < " + path);
  std::filesystem::remove(path);
  if (results.size() != commands.size()) throw std::runtime_error("The oracle left something out.");
  std::vector<Case> cases;
  for (size_t i = 0; i < commands.size(); ++i) cases.push_back({commands[i], results[i]});
  return cases;
}

}  // namespace BattleOracle
