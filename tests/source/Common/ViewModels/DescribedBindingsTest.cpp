#include <gtest/gtest.h>

#include "tests/support/TestFolder.h"

static std::string ForgottenBindings(const std::string& folder) {
  const std::string command = "python3 tests/source/Common/ViewModels/described_bindings.py " + folder + " 2>&1";
  std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
  std::string text;
  for (int letter; (letter = fgetc(output.get())) != EOF;) text += char(letter);
  return text;
}

TEST(DescribedBindingsTest, EveryPropertyBindingIsDescribed) { EXPECT_EQ(ForgottenBindings("source"), ""); }

TEST(DescribedBindingsTest, AnUndescribedBindingIsDetected) {
  TestFolder folder;
  const std::string header = folder.Write("ShopViewModel.h", R"(
    template <class T>
    class ListViewModel : public ViewModel {
     public:
      PropertyBinding<std::vector<T>> Items;
    };
    template <class T>
    struct NobodysViewModel : ListViewModel<T> {
      PropertyBinding<T> First;
    };
    class ShopViewModel : public ListViewModel<int> {
     public:
      struct Entry { PropertyBinding<bool>& Flag; };
      void OnShow() override { if (true) { Title = ""; } }
      PropertyBinding<std::string> Title, Note;  // PropertyBinding<int> Old;
      PropertyBinding<std::map<int, int>> Prices{};
      PropertyBinding<int> Find(int);

     private:
      PropertyBinding<int> _own;
    };)");
  folder.Write("ShopViewModel.cpp", "DESCRIBE(ShopViewModel, ViewModel, Title,\n         OnBuyClicked);");
  std::string expected;
  for (const char* name : {"Note", "Prices", "Items"}) {
    expected += header + ": ShopViewModel doesn't describe " + name + "\n";
  }
  EXPECT_EQ(ForgottenBindings(folder.Path), expected);
}
