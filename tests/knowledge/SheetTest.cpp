/*
 * Checks how text saved by a spreadsheet becomes a table of cells, and how cells become numbers.
 * LoadSheet turns a string into a sheet or a message, GetNumber reads a cell as it is written, and
 * ZELPwuSheet::ReadValue also applies the unit in the heading. Rows and columns count from 1 and
 * the names are row 1, so the first data are in row 2.
 */
#include "object-modeler/ZELError.h"
#include "support/Sheets.h"
#include "support/TemporaryFolder.h"
#include <gtest/gtest.h>

TEST(Sheet, ReadsWhatSpreadsheetsSave)
{
  ZELUnicodeString message;
  // Holds a byte order mark, CRLF, doubled quotes, a line break within quotes, empty columns at
  // the end and a last row of empty cells. The mark, the empty columns and the empty row leave no
  // trace, so 3 rows by 3 columns remain.
  const ZELIPwuSheet_var sheet = LoadSheet("\xEF\xBB\xBFThickness (mm);Material;Note;;\r\n1,5;\"Steel; \"\"hard\"\"\";\"two\nlines\"\r\n2;Aluminium\r\n;;\r\n", message);
  ASSERT_TRUE(sheet) << message;
  EXPECT_EQ(sheet->GetRowCount(), 3);
  EXPECT_EQ(sheet->GetColumnCount(), 3);
  EXPECT_EQ(sheet->FindColumn("Thickness"), 1);
  EXPECT_EQ(sheet->FindColumn("Thickness (mm)"), 0);
  EXPECT_EQ(sheet->GetCell(2, 2), "Steel; \"hard\"");
  EXPECT_EQ(sheet->GetCell(2, 3), "two\nlines");
  // Row 3 has two cells. A cell that is not there reads as empty, also far outside the table.
  EXPECT_EQ(sheet->GetCell(3, 3), "");
  EXPECT_EQ(sheet->GetCell(9, 9), "");
  double number = 0;
  EXPECT_EQ(sheet->GetNumber(2, 1, number), S_OK);
  EXPECT_EQ(number, 1.5);
}

TEST(Sheet, SaysWhatIsWrongAndWhere)
{
  const std::pair<const char*, const char*> cases[] = {
    {"", "the first row must name the columns"},
    {"A;B\n1;2;3\n", "row 2, column 3: a value without a column name"},
    {"A;B;A\n1;2;3\n", "the column \"A\" is there twice"},
    {"A;;B\n", "row 1, column 2: a column without a name"},
    {"A;B\n1;\"2\n", "a quote that opens in row 2 is never closed"},
    {"A;B\n1;\xE4\n", "save it as \"CSV UTF-8\""},
  };
  for (const auto& [content, reason] : cases) {
    ZELUnicodeString message;
    EXPECT_FALSE(LoadSheet(content, message)) << content;
    EXPECT_NE(message.find(reason), std::string::npos) << message;
  }
  ZELIPwuSheet_var sheet;
  ZELUnicodeString message;
  EXPECT_EQ(ZELPwuSheet::Load("/nowhere/JovDefaultValues.csv", sheet, message), E_FAIL);
  EXPECT_EQ(message, "JovDefaultValues.csv: no such file");
  const TemporaryFolder folder;
  // A folder with the name of the file exists but cannot be read, which must give another message
  // than a path that does not exist.
  std::filesystem::create_directory(folder.GetPath() / "Steel.csv");
  EXPECT_EQ(ZELPwuSheet::Load(folder.GetPath() / "Steel.csv", sheet, message), E_FAIL);
  EXPECT_EQ(message, "Steel.csv: it cannot be read");
}

// Some spreadsheets separate the columns by commas also where numbers have them, and quote those numbers.
TEST(Sheet, KeepsDecimalCommasApartFromThousands)
{
  ZELUnicodeString message;
  const ZELIPwuSheet_var sheet = LoadSheet("A,B,C,D\n\"1,5\",\"-0,125\",2.5,\"1,250\"\n", message);
  ASSERT_TRUE(sheet) << message;
  double number = 0;
  // Three digits after a comma are not enough to mean thousands: -0,125 starts with 0 and is a
  // decimal number, while 1,250 can be read both ways and is refused.
  for (const auto& [column, expected] : {std::pair(1, 1.5), {2, -0.125}, {3, 2.5}}) {
    EXPECT_EQ(sheet->GetNumber(2, column, number), S_OK);
    EXPECT_EQ(number, expected);
  }
  EXPECT_EQ(ZELError::ZELGetLastError(sheet->GetNumber(2, 4, number))->GetNLSMessage(),
            "Table.csv, row 2, column 4 (D): \"1,250\" may mean thousands: write it without a comma");
}

TEST(Sheet, RefusesWhatIsNoNumber)
{
  ZELUnicodeString message;
  const ZELIPwuSheet_var sheet = LoadSheet("A;KFactor\n1;0.4x\n2;nan\n3;1.234,5\n4;\n", message);
  ASSERT_TRUE(sheet) << message;
  for (int row = 2; row <= 5; ++row) {
    double number = 7;
    const HRESULT status = sheet->GetNumber(row, 2, number);
    EXPECT_TRUE(FAILED(status));
    EXPECT_EQ(number, 7);
    EXPECT_NE(ZELError::ZELGetLastError(status)->GetNLSMessage().find("row " + std::to_string(row) + ", column 2 (KFactor): \""), std::string::npos);
  }
}

TEST(Sheet, GivesMillimetresAndDegrees)
{
  ZELUnicodeString message;
  const ZELIPwuSheet_var sheet = LoadSheet("Thickness (in)\tAngle\tRadius (cm)\tKFactor\n0,5\t90\t1,5\t0,4\n", message);
  ASSERT_TRUE(sheet) << message;
  // By column: 0.5*25.4 = 12.7 mm, 90 degrees, 1.5*10 = 15 mm and a plain 0.4. The angle has no
  // unit in its heading and is taken as degrees.
  const std::pair<ZELPwuMeasure, double> cells[] = {
    {ZELPwuMeasure::Length, 12.7}, {ZELPwuMeasure::Angle, 90}, {ZELPwuMeasure::Length, 15}, {ZELPwuMeasure::Plain, 0.4}};
  for (int column = 1; column <= 4; ++column) {
    double value = 0;
    EXPECT_EQ(ZELPwuSheet::ReadValue(sheet, 2, column, cells[column - 1].first, value), S_OK);
    EXPECT_DOUBLE_EQ(value, cells[column - 1].second);
  }
  double value = 7;
  const HRESULT status = ZELPwuSheet::ReadValue(sheet, 2, 1, ZELPwuMeasure::Angle, value);
  ASSERT_TRUE(FAILED(status));
  // The unit stands in the heading, so the message points to row 1 although row 2 was asked for.
  EXPECT_EQ(ZELError::ZELGetLastError(status)->GetNLSMessage(), "Table.csv, row 1, column 1 (Thickness): \"in\" is not a unit of an angle");
  EXPECT_EQ(value, 7);
}
