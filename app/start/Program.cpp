#include "app/start/Program.h"

#include <algorithm>
#include <iostream>

#include "engine/Application.h"
#include "engine/core/Error.h"

namespace Quib {

static Arguments Read(const Program& program, const std::vector<std::string>& given) {
  Arguments read{.Words = {}, .Options = program.Options};
  for (size_t i = 0; i < given.size(); ++i) {
    if (const auto option = read.Options.find(given[i]); option != read.Options.end()) {
      if (i + 1 == given.size() || given[i + 1].empty()) throw Engine::ArgumentError(given[i] + " needs a value.");
      option->second = given[++i];
    } else if (given[i].starts_with("-") || read.Words.size() == program.MostWords) {
      throw Engine::ArgumentError("Nobody knows " + given[i] + ". --help says what there is.");
    } else {
      read.Words.push_back(given[i]);
    }
  }
  return read;
}

int RunProgram(const Program& program, int count, char** arguments) {
  const std::vector<std::string> given(arguments + 1, arguments + count);
  if (std::ranges::find(given, "--help") != given.end()) {
    std::cout << program.Help << std::endl;
    return 0;
  }
  try {
    return program.Run(Read(program, given));
  } catch (const Engine::ArgumentError& error) {
    std::cerr << error.what() << "\n";
    return 2;
  } catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
  }
}

void ExplainSilence() {
  if (Engine::HasDisplay() || std::getenv("PICTURES")) return;
  std::cout << "There is no display for a window. PICTURES=folder before the command leaves pictures." << std::endl;
}

}  // namespace Quib
