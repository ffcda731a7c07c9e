/*
 * Checks how a journal of reports about changed objects is compacted, searched, merged, pruned and
 * streamed. Write parses a short text into reports and Read turns a journal back into such a text,
 * so a test compares strings only. Both go through the map of the fixture, which ties a letter to
 * one point for the length of a test. Tass is the compacting step, and several tests ask the same
 * questions before and after it.
 */
#include "geometry/ZELGeoFactory.h"
#include "geometry/ZELHVTJournal.h"
#include "geometry/ZELMathStream.h"
#include <gtest/gtest.h>
#include <map>
#include <sstream>

namespace {

// Journals as texts: "21 a b > c /1; 23 c > d" are two reports, the first with the info 1. A letter stands for an object.
class JournalTest : public testing::Test
{
protected:
  ZELGeometry* Object(char letter)
  {
    // The first use of a letter enters an empty handle, which is then filled with a new point.
    // Later uses find the same point, so equal letters mean the same object.
    ZELGeometry_var& object = objects[letter];
    if (!object) object = factory->CreateCartesianPoint({});
    return object.Get();
  }

  ZELListPtrZELGeometry Objects(const std::string& text)
  {
    ZELListPtrZELGeometry list;
    for (const char character : text)
      if (std::isalpha(character)) list.Append(Object(character));
    return list;
  }

  void Write(const std::string& text, ZELHVTJournalList& written)
  {
    std::istringstream reports(text);
    for (std::string report; std::getline(reports, report, ';');) {
      const auto arrow = report.find('>'), slash = report.find('/');
      // stoi skips the blank after a semicolon and stops behind the number. Without a slash, the
      // length npos - arrow reaches past the end, and substr cuts it there. The arrow is required:
      // without it substr would throw.
      written.Report(std::stoi(report), Objects(report.substr(0, arrow)), Objects(report.substr(arrow, slash - arrow)),
                     slash == report.npos ? nullptr : new ZELHVTJournalInfo(std::stoi(report.substr(slash + 1))));
    }
  }

  std::string Read(const ZELListPtrZELGeometry& list)
  {
    std::string letters;
    for (const ZELGeometry* const listed : list)
      for (const auto& [letter, object] : objects)
        if (object.Get() == listed) letters += std::string(" ") + letter;
    return letters;
  }

  std::string Read(const ZELHVTJournalList& read)
  {
    std::string text;
    for (auto item = read.Next(nullptr); item; item = read.Next(item)) {
      if (!text.empty()) text += "; ";
      text += std::to_string(item->GetType()) + Read(item->GetFirstObjs()) + " >" + Read(item->GetLastObjs());
      if (const auto info = item->GetAssociatedInfo()) text += " /" + std::to_string(info->GetNumber());
    }
    return text;
  }

  std::string FindLasts(char letter)
  {
    ZELListPtrZELGeometry lasts;
    journal.FindLasts(Object(letter), 0, lasts);
    return Read(lasts);
  }

  std::string FindDescendants(char letter)
  {
    ZELListPtrZELGeometry descendants;
    journal.FindDescendants(Object(letter), descendants);
    return Read(descendants);
  }

  std::string SearchReportsAbout(char letter)
  {
    ZELListPtrZELHVTJournalItem items;
    journal.SearchReportsAbout(Object(letter), items);
    std::string text;
    for (const auto item : items) text += " |" + Read(item->GetFirstObjs()) + " >" + Read(item->GetLastObjs());
    return text;
  }

  ZELGeoFactory_var factory = ZELMake<ZELGeoFactory>();
  std::map<char, ZELGeometry_var> objects;
  ZELHVTJournalList journal;
};

TEST_F(JournalTest, IsCompactedToOneReportForEachLivingObject)
{
  // Objects that were only passed through vanish, and their parents take their place: from "24 a >
  // b c; 25 c d > e", c goes and e gets the parents a and d. A 21 does not use up its first
  // objects, so b stays alive in "23 a > b; 21 b > c". An object that came from a 21 and ends in a
  // 26 leaves no trace. A later info replaces an earlier one, and a later report without one keeps
  // it.
  const struct
  {
    const char *reports, *compacted;
  } cases[] = {
    {"23 a > b; 23 b > c", "23 a > c"},
    {"24 a > b c; 24 c > d e", "24 a > b d e"},
    {"24 a > b c; 25 c d > e", "24 a > b; 25 a d > e"},
    {"25 a b > c; 25 c d > e", "25 a b d > e"},
    {"21 a > b; 23 b > c", "21 a > c"},
    {"23 a > b; 21 b > c", "23 a > b; 21 a > c"},
    {"21 > a; 23 a > b; 21 b > c", "21 > b; 21 > c"},
    {"21 a > b /1; 21 a > c /2; 23 b > d", "21 a > c /2; 21 a > d /1"},
    {"21 a > b /1; 23 b > c /3", "21 a > c /3"},
    {"24 a > b /1; 24 a > c /2; 24 a > d /1", "24 a > b /1; 24 a > c /2; 24 a > d /1"},
    {"23 a > b; 26 b >; 26 c >", "26 a >; 26 c >"},
    {"21 a > b; 26 b >", ""},
    {"27 a > a; 23 b > c; 27 c > c", "27 a > a; 23 b > c"},
    {"21 a > a", "21 a > a"},
    // A face made from one that was trimmed a line before.
    {"23 a > b; 21 a c > d", "23 a > b; 21 a c > d"},
    // Where the operator's input came from is told afterwards.
    {"21 b > c; 21 a > b", "21 a > c; 21 a > b"},
  };
  for (const auto& [reports, compacted] : cases) {
    ZELHVTJournalList once;
    Write(reports, once);
    once.Tass();
    EXPECT_EQ(Read(once), compacted) << reports;
    // Compacting a compacted journal must change nothing.
    once.Tass();
    EXPECT_EQ(Read(once), compacted) << reports << ", compacted again";
  }
}

TEST_F(JournalTest, AnswersAboutObjectsThatChangedOnTheWay)
{
  Write("24 a > b c; 25 c d > e; 21 c > f; 23 f > g; 26 h >", journal);
  // The first round asks the journal as written, the second after Tass, when c is in no report any
  // more but must still lead to e. FindLasts leaves out g, which stems from c through a 21;
  // FindDescendants includes it. The unreported z is its own last, and the deleted h has none.
  for (const char* const state : {"as reported", "compacted"}) {
    EXPECT_EQ(FindLasts('a'), " b e") << state;
    EXPECT_EQ(FindLasts('c'), " e") << state;
    EXPECT_EQ(FindLasts('f'), " g") << state;
    EXPECT_EQ(FindLasts('h'), "") << state;
    EXPECT_EQ(FindLasts('z'), " z") << state;
    EXPECT_EQ(FindDescendants('c'), " e g") << state;
    journal.Tass();
  }
  EXPECT_EQ(SearchReportsAbout('c'), " | a d > e");
}

TEST_F(JournalTest, ForgetsObjects)
{
  Write("23 a > b; 21 b c > d /1; 21 c > e /2", journal);
  // Reports that lose a parent stay, even with no parent left, as the one about e. The parent b of
  // d is read as a, from which b was made.
  journal.ForgetObjects(Objects("c"));
  EXPECT_EQ(Read(journal), "23 a > b; 21 a > d /1; 21 > e /2");

  // Without b the report "23 a > b" has no result and disappears, so a counts as unchanged and can
  // be reported anew as f.
  journal.ForgetObjects(Objects("b"));                     // the first attempt is given up
  EXPECT_EQ(FindLasts('a'), " a");
  Write("23 a > f", journal);
  journal.Tass();
  EXPECT_EQ(Read(journal), "21 a > d /1; 21 > e /2; 23 a > f");
}

TEST_F(JournalTest, TakesOverAnotherJournalWithoutCompacting)
{
  const auto step = new ZELHVTJournalList;
  Write("23 a > b", journal);
  Write("23 b > c; 23 c > d", *step);
  step->Tass();
  // The reports of step now follow those of the journal, and step stays readable on its own.
  // Compacting the journal afterwards must not alter step. The object c, dropped when step was
  // compacted, is still found from the journal.
  journal.InsertJournal(step);
  EXPECT_TRUE(step->IsEmbedded());
  EXPECT_EQ(Read(journal), "23 a > b; 23 b > d");
  journal.Tass();
  EXPECT_EQ(Read(journal), "23 a > d");
  EXPECT_EQ(FindLasts('c'), " d");
  EXPECT_EQ(Read(*step), "23 b > d");
}

TEST_F(JournalTest, HidesInactiveReports)
{
  Write("23 a > b; 23 a > c; 21 > d", journal);
  // Next passes over an inactive report, so the journal now begins with the second one.
  journal.Next(nullptr)->SetActiveMode(0);
  EXPECT_EQ(Read(journal), "23 a > c; 21 > d");
  EXPECT_EQ(FindLasts('a'), " c");
  journal.Tass();
  EXPECT_EQ(Read(journal), "23 a > c; 21 > d");
}

TEST_F(JournalTest, IsStreamed)
{
  Write("21 a b > c /7; 26 d >", journal);
  ZELHVTStream written(factory);
  journal.Stream(factory, written);
  // A number behind the journal: the second UnStream below meets it and has to return null instead
  // of a journal.
  written.WriteLong(5);

  ZELHVTStream read(factory, written.GetData());
  const std::unique_ptr<ZELHVTJournalList> copy(ZELHVTJournalList::UnStream(factory, read));
  ASSERT_TRUE(copy);
  EXPECT_EQ(Read(*copy), Read(journal));
  EXPECT_EQ(ZELHVTJournalList::UnStream(factory, read), nullptr) << "there is a number in its place";

  // Data that ends too early must also give null, not a journal with some of the reports.
  ZELHVTStream cut(factory, written.GetData().substr(0, 40));
  EXPECT_EQ(ZELHVTJournalList::UnStream(factory, cut), nullptr);
}

}
