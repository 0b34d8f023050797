/*
 * Turns text into rows of cells in one pass, looking one character ahead. The mode says whether
 * commas and line ends divide cells or belong to them; the local functions move the finished cell
 * into the row and the row into the result. Empty text gives no rows.
 */
using System.Text;

namespace LimbFight;

/// <summary>
/// Reads a table with quoted cells. Blanks after a line's end are passed over, all others belong to the cells; a lone line feed at the
/// end of the text belongs to the last cell.
/// </summary>
public static class CSVReader
{
    public enum ParsingMode
    {
        None,
        OutQuote,
        InQuote,
    }

    public static List<List<string>> ParseCSV(string text)
    {
        var rows = new List<List<string>>();
        var row = new List<string>();
        var cell = new StringBuilder();
        var mode = ParsingMode.OutQuote;
        var skips = false;
        for (var i = 0; i < text.Length; i++)
        {
            var c = text[i];
            if (skips && char.IsWhiteSpace(c)) continue;
            skips = false;
            // The last character has no next one to look at, so it is dealt with apart.
            if (i == text.Length - 1)
            {
                EndText(c);
                break;
            }

            var next = text[i + 1];
            if (mode == ParsingMode.InQuote)
            {
                if (c != '"') cell.Append(c);
                else if (next != '"') mode = ParsingMode.OutQuote;
                else
                {
                    // A doubled quote stands for one: "a""b" gives a"b. The step over the second
                    // keeps it from closing the cell.
                    cell.Append(c);
                    i++;
                }
            }
            else if (c == '"') mode = ParsingMode.InQuote;
            else if (c == ',') EndCell();
            else if (c is '\r' or '\n')
            {
                EndRow();
                skips = true;
                if (c == '\r' && next == '\n') i++;
            }
            else cell.Append(c);
        }

        return rows;

        void EndCell()
        {
            row.Add(cell.ToString());
            cell.Clear();
        }

        void EndRow()
        {
            EndCell();
            rows.Add(row);
            // The old list now belongs to the result, so a new one is begun instead of clearing
            // it.
            row = [];
        }

        // Closes the last row. A comma at the very end leaves an empty cell behind it: "a," ends
        // the cell a here, and EndRow then adds an empty one.
        void EndText(char last)
        {
            if (mode == ParsingMode.InQuote)
            {
                if (last != '"') cell.Append(last);
            }
            else if (last == ',') EndCell();
            else if (row.Count == 0 && char.IsWhiteSpace(last)) return;
            else cell.Append(last);

            EndRow();
        }
    }
}
