/*
 * Numbers all blocks, joins those whose fields nearly match, and gives each the number that stands
 * for its group. The order matters: `same_` is indexed by `raster`, so every block needs its
 * number before blocks are compared, and `raster` may change only after the last comparison.
 */
#include "host/zoltapi/pdf/shapes.h"

#include <algorithm>
#include <set>
#include <string_view>
#include <tuple>

namespace zolt::host::pdf {

namespace {

bool holdsOnlyFields(const Block& block) {
  return block.felder.size() > 1 && block.bloecke.empty() && !block.isAnschrift();
}

std::set<std::string_view> elementsOf(const Block& block) {
  std::set<std::string_view> elements;
  for (const Feld& feld : block.felder) elements.insert(feld.element());
  return elements;
}

// The smaller set must lie wholly in the larger and have at least two thirds of its elements: 2 of
// 3 will do (6 >= 6), 3 of 5 will not (9 < 10).
bool haveOneShape(const Block& some, const Block& others) {
  const auto a = elementsOf(some);
  const auto b = elementsOf(others);
  const auto& [few, many] = a.size() < b.size() ? std::tie(a, b) : std::tie(b, a);
  return 3 * few.size() >= 2 * many.size() && std::ranges::includes(many, few);
}

// Puts blocks together whose shapes are one by way of a third.
class Shapes {
 public:
  void number(Block& block) {
    block.raster = same_.size();
    same_.push_back(block.raster);
    for (Block& inner : block.bloecke) number(inner);
  }

  void compareWithin(const Block& block) {
    std::vector<const Block*> neighbours;
    const auto add = [&](const Block& inner) {
      if (holdsOnlyFields(inner)) neighbours.push_back(&inner);
    };
    // Inner blocks of different children are neighbours as well, not just those of one parent.
    for (const Block& inner : block.bloecke) {
      add(inner);
      for (const Block& innermost : inner.bloecke) add(innermost);
      compareWithin(inner);
    }
    // Links the ends of both chains, so whole groups merge. Where both are one already, the end is
    // linked to itself and nothing changes.
    for (auto one = neighbours.begin(); one != neighbours.end(); ++one)
      for (auto other = neighbours.begin(); other != one; ++other)
        if (haveOneShape(**one, **other)) same_[find((*one)->raster)] = find((*other)->raster);
  }

  void settle(Block& block) const {
    block.raster = find(block.raster);
    for (Block& inner : block.bloecke) settle(inner);
  }

 private:
  std::size_t find(std::size_t raster) const {
    while (same_[raster] != raster) raster = same_[raster];
    return raster;
  }

  std::vector<std::size_t> same_;  // the number of another block of the same shape, or its own
};

}  // namespace

void findShapes(std::vector<Vordruck>& vordrucke) {
  Shapes shapes;
  for (Vordruck& vordruck : vordrucke) shapes.number(vordruck.block);
  for (const Vordruck& vordruck : vordrucke) shapes.compareWithin(vordruck.block);
  for (Vordruck& vordruck : vordrucke) shapes.settle(vordruck.block);
}

}  // namespace zolt::host::pdf
