#include "engine/device/Host.h"

#include <malloc.h>
#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/core/Frame.h"
#include "engine/device/Device.h"

namespace Engine {

static std::string FirstLineOf(const std::string& path) {
  std::ifstream file(path);
  std::string line;
  std::getline(file, line);
  while (!line.empty() && line.back() <= ' ') line.pop_back();  // device tree values end with a null character
  return line;
}

// ---- The player's language and country: "pt_BR.UTF-8"

static std::string Locale() {
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    if (const char* value = std::getenv(variable); value && *value) return value;
  }
  return "";
}

static void DescribeLocale(DeviceFacts& facts) {
  static constexpr std::pair<std::string_view, const char*> languages[] = {
      {"af", "Afrikaans"}, {"ar", "Arabic"},     {"be", "Belarusian"}, {"bg", "Bulgarian"},     {"bs", "SerboCroatian"},
      {"ca", "Catalan"},   {"cs", "Czech"},      {"da", "Danish"},     {"de", "German"},        {"el", "Greek"},
      {"en", "English"},   {"es", "Spanish"},    {"et", "Estonian"},   {"eu", "Basque"},        {"fi", "Finnish"},
      {"fo", "Faroese"},   {"fr", "French"},     {"he", "Hebrew"},     {"hi", "Hindi"},         {"hr", "SerboCroatian"},
      {"hu", "Hungarian"}, {"id", "Indonesian"}, {"is", "Icelandic"},  {"it", "Italian"},       {"ja", "Japanese"},
      {"ko", "Korean"},    {"lt", "Lithuanian"}, {"lv", "Latvian"},    {"nb", "Norwegian"},     {"nl", "Dutch"},
      {"nn", "Norwegian"}, {"no", "Norwegian"},  {"pl", "Polish"},     {"pt", "Portuguese"},    {"ro", "Romanian"},
      {"ru", "Russian"},   {"sk", "Slovak"},     {"sl", "Slovenian"},  {"sr", "SerboCroatian"}, {"sv", "Swedish"},
      {"th", "Thai"},      {"tr", "Turkish"},    {"uk", "Ukrainian"},  {"vi", "Vietnamese"},    {"zh", "Chinese"}};
  std::string locale = Locale();
  locale.resize(std::min(locale.find_first_of(".@"), locale.size()));
  const size_t cut = locale.find('_');
  for (const auto& [code, name] : languages) {
    if (locale.substr(0, cut) == code) facts.Language = name;
  }
  if (cut == std::string::npos) return;
  facts.Region = locale.substr(cut + 1);
  const bool isTraditional = facts.Region == "TW" || facts.Region == "HK" || facts.Region == "MO";
  if (facts.Language == "Chinese") facts.Language += isTraditional ? "Traditional" : "Simplified";
}

// ---- The machine

// Returns a text such as "Linux OS 6.1.0", in the format of phones: the version sent to servers is the part after "OS".
static std::string OperatingSystem() {
  utsname system{};
  uname(&system);
  const std::string release = system.release;
  return std::string(system.sysname) + " OS " + release.substr(0, release.find_first_not_of("0123456789."));
}

static std::string Model(const std::string& root) {
  for (const char* path : {"/sys/class/dmi/id/product_name", "/proc/device-tree/model"}) {
    if (std::string name = FirstLineOf(root + path); !name.empty()) return name;
  }
  utsname system{};
  uname(&system);
  return system.machine;
}

static std::string Name() {
  utsname system{};
  uname(&system);
  return system.nodename;
}

// Checks the type of the case: a number on PCs, a word on other boards.
static bool IsHandheld(const std::string& root) {
  const std::string number = FirstLineOf(root + "/sys/class/dmi/id/chassis_type");
  const std::string word = FirstLineOf(root + "/proc/device-tree/chassis-type");
  return number == "11" || number == "30" || number == "32" ||  // handheld, tablet, detachable
         word == "handset" || word == "tablet";
}

// Returns 0 to 1, and 1 for a machine without a battery. Skips the batteries of mice and pens, which are listed in the
// same folder.
static float Charge(const std::string& root) {
  std::error_code none;
  for (const auto& supply : std::filesystem::directory_iterator(root + "/sys/class/power_supply", none)) {
    const std::string path = supply.path().string();
    const std::string charge = FirstLineOf(path + "/capacity");
    if (charge.empty() || FirstLineOf(path + "/type") != "Battery" || FirstLineOf(path + "/scope") == "Device")
      continue;
    return std::clamp(float(std::atoi(charge.c_str())) / 100, 0.0f, 1.0f);
  }
  return 1;
}

static std::string Processor() {
  std::ifstream processors("/proc/cpuinfo");
  for (std::string line; std::getline(processors, line) && !line.empty();) {
    if (line.starts_with("model name")) return line.substr(std::min(line.find(": ") + 2, line.size()));
  }
  return "";
}

static void DescribeMemory(DeviceFacts& facts) {
  const auto memory = mallinfo2();
  facts.MemoryUsed = int64_t(memory.uordblks + memory.hblkhd);
  facts.MemoryHeap = int64_t(memory.arena + memory.hblkhd);
}

void DescribeHost(DeviceFacts& facts, const std::string& root) {
  facts.Version = CLIENT_VERSION;
  facts.ProductName = CLIENT_NAME;
  facts.Identifier = CLIENT_IDENTIFIER;
  facts.Name = Name();
  facts.IsMobile = IsHandheld(root);
  facts.Kind = facts.IsMobile ? "Handheld" : "Desktop";
  facts.GraphicsMemoryMb = 0;  // unknown until a window has a graphics device
  facts.Battery = Charge(root);
  facts.OperatingSystem = OperatingSystem();
  facts.Model = Model(root);
  facts.Processor = Processor();
  facts.ProcessorCount = int32_t(std::thread::hardware_concurrency());
  facts.MemoryMb = int32_t(sysconf(_SC_PHYS_PAGES) / 1024 * sysconf(_SC_PAGESIZE) / 1024);
  const std::string fastest = root + "/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq";
  if (const int32_t kilohertz = std::atoi(FirstLineOf(fastest).c_str())) facts.ProcessorFrequency = kilohertz / 1000;
  DescribeLocale(facts);
  DescribeMemory(facts);
}

// ---- What changes while the program runs

static const FrameStep _changes(FrameStep::When::Load, [] {
  using Clock = std::chrono::steady_clock;
  static Clock::time_point next;
  if (Clock::now() < next) return;
  next = Clock::now() + std::chrono::seconds(1);
  DescribeMemory(Device());
  Device().Battery = Charge("");
});

}  // namespace Engine
