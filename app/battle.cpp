// Battles on the command line; see source/Battle/Program.

#include <fcntl.h>
#include <unistd.h>
#include <ext/stdio_filebuf.h>

#include <iostream>

#include "source/Battle/Program/BattleProgram.h"

int main(int count, char** arguments) {
  // Replaces a closed standard stream by /dev/null; otherwise the next opened file would become it.
  int opened = 0;
  while (opened >= 0 && opened <= STDERR_FILENO) opened = open("/dev/null", O_RDWR);
  close(opened);
  // The battle rules also print messages for developers, for example about overflowing numbers. The program's output
  // leaves them out.
  __gnu_cxx::stdio_filebuf<char> output(dup(STDOUT_FILENO), std::ios::out);
  std::ostream out(&output);
  if (!std::freopen("/dev/null", "w", stdout)) return Quib::Battle::BattleProgram::Failed;
  Quib::Battle::BattleProgram program("Assets/Samples/battle", out, std::cerr, isatty(output.fd()) != 0);
  return program.Run({arguments + 1, arguments + count});
}
