// Which elements the XML reader replaces while it copies a document, and by what.
#pragma once

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace zolt::util::xml {

class ITransformationFunction {
 public:
  virtual ~ITransformationFunction() = default;
  // The new content of an element, given the present one as it is written.
  virtual std::string apply(std::string_view content) = 0;
};

// Serves one reading, which leaves in it where the replacements stand in the output.
class TransformationRegistry {
 public:
  struct Position {
    std::size_t offset;
    std::size_t length;
  };
  struct Entry {
    std::string xpath;
    ITransformationFunction* function;
    std::vector<Position> results;
  };

  // Both return the index of the new entry. The function must outlive the reading.
  std::size_t addStaticTransformation(std::string xpath, std::string replacement);
  std::size_t addTransformation(std::string xpath, ITransformationFunction& function);

  void addResult(std::size_t entry, Position position);
  // Of the first entry with that path. Empty where there is no entry.
  std::vector<Position> getResults(std::string_view xpath) const;
  std::vector<Position> getResults(std::size_t entry) const;

  const std::vector<Entry>& getEntries() const { return entries_; }

 private:
  std::vector<Entry> entries_;
  std::vector<std::unique_ptr<ITransformationFunction>> ownedFunctions_;
};

}  // namespace zolt::util::xml
