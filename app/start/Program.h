#pragma once

#include <map>
#include <string>
#include <vector>

namespace Quib {

using Options = std::map<std::string, std::string>;

// The arguments after a program's name: studio meteor 3, server --port 8081
struct Arguments {
  std::vector<std::string> Words;
  Quib::Options Options;  // all options that the program has
};

// A program in app/. With --help it prints what it does and its options.
struct Program {
  static constexpr size_t AnyNumber = SIZE_MAX;

  std::string Help;
  int (*Run)(const Arguments& arguments);  // returns the program's exit status
  size_t MaxWords = 0;                     // the maximum number of arguments that aren't options
  Quib::Options Options = {};              // with their default values
};
// Runs the program and returns its exit status. Prints an error as a sentence; the status is then 2 if other arguments
// would help (ArgumentError), otherwise 1.
int RunProgram(const Program& program, int count, char** arguments);

// For programs that only show something: explains how to see it if there is neither a window nor a folder for pictures.
void ExplainSilence();

}  // namespace Quib
