#pragma once

#include <map>
#include <string>
#include <vector>

namespace Quib {

using Options = std::map<std::string, std::string>;

// What stands behind a program's name: studio meteor 3, server --port 8081
struct Arguments {
  std::vector<std::string> Words;
  Quib::Options Options;  // all that the program knows
};

// A program of this folder. Whoever asks by --help, is told what it does and knows.
struct Program {
  static constexpr size_t AnyNumber = SIZE_MAX;

  std::string Help;
  int (*Run)(const Arguments& arguments);  // gives the status with which the program ends
  size_t MostWords = 0;                    // others than options
  Quib::Options Options = {};              // with what holds for those that are not given
};
// A failure is told in a sentence. The status is 2 for one that other arguments would mend (ArgumentError), else 1.
int RunProgram(const Program& program, int count, char** arguments);

// For programs that only show something: where neither a window nor a picture will, it says how to see it.
void ExplainSilence();

}  // namespace Quib
