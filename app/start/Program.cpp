#include "app/start/Program.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>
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
    } else if (given[i].starts_with("-") || read.Words.size() == program.MaxWords) {
      throw Engine::ArgumentError("Unknown argument: " + given[i] + ". See --help.");
    } else {
      read.Words.push_back(given[i]);
    }
  }
  return read;
}

// Creates the folder at the start, so that an error isn't noticed only when the first picture is lost.
static void MakePictureFolder() {
  const char* folder = std::getenv("PICTURES");
  if (!folder || !*folder) return;
  std::error_code problem;
  std::filesystem::create_directories(folder, problem);
  if (!problem && access(folder, W_OK) != 0) problem = {errno, std::generic_category()};
  if (problem) throw Engine::ArgumentError(std::string("Can't write pictures to ") + folder + ": " + problem.message());
}

static int Fail(int status, const std::exception& error) {
  dprintf(STDERR_FILENO, "%s\n", error.what());  // the game may have redirected the streams to its log
  return status;
}

int RunProgram(const Program& program, int count, char** arguments) {
  const std::vector<std::string> given(arguments + 1, arguments + count);
  if (std::ranges::find(given, "--help") != given.end()) {
    std::cout << program.Help << std::endl;
    return 0;
  }
  try {
    const Arguments read = Read(program, given);
    MakePictureFolder();
    return program.Run(read);
  } catch (const Engine::ArgumentError& error) { return Fail(2, error); } catch (const std::exception& error) {
    return Fail(1, error);
  }
}

void ExplainSilence() {
  if (Engine::HasDisplay() || std::getenv("PICTURES")) return;
  std::cout << "There is no display for a window. Put PICTURES=folder before the command to get pictures instead."
            << std::endl;
}

}  // namespace Quib
