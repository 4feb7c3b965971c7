#pragma once

#include <sys/resource.h>

#include <csignal>

// While it exists, no file of this process can grow.
class FullDisk {
 public:
  FullDisk() {
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &_before);
    rlimit none{0, _before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &none);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &_before); }

 private:
  rlimit _before{};
};
