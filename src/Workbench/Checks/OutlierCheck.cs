using System.Globalization;
using System.Text.RegularExpressions;
using Skelmoor.Bake;

namespace Skelmoor.Workbench;

/// <summary>
/// Finds typos such as a zero too many or too few. Compares each number with its neighbours in the column, so that there are no limits to
/// maintain.
/// </summary>
static partial class OutlierCheck
{
    /// <summary>A typo differs from both neighbours by at least this factor.</summary>
    const double MinLeap = 5;

    /// <summary>How many times larger that factor must be than any other step in the column.</summary>
    const double MinContrast = 3.5;

    /// <summary>The fewest numbers that a column needs to show what is normal.</summary>
    const int MinNumbers = 6;

    /// <param name="Family">how the rows' keys begin</param>
    /// <param name="Pattern">the text that contains the number, such as "Coins #"</param>
    readonly record struct Column(string File, string Family, string Field, string Pattern, int Index);

    sealed record Cell(ConfigValues Row, int Line, Column Column, double Number);

    public static void Run(ConfigValues table, ConfigFolder config)
    {
        var reportedFields = table.Report.Faults.Select(it => (it.Key, it.Field)).ToHashSet();
        var zeros = new List<Cell>();
        foreach (var column in GetCells(table, config).GroupBy(it => it.Column))
        {
            Cell[] cells = SortByLine(column);
            if (cells.Length < MinNumbers)
                continue;

            Cell[] columnZeros = [.. cells.Where(it => it.Number == 0)];
            // a column may begin at 0
            if (columnZeros.Length == 1 && columnZeros[0] != cells[0])
                zeros.Add(columnZeros[0]);

            ReportOutliers([.. cells.Where(it => it.Number > 0)]);
        }

        foreach (var rowZeros in zeros.GroupBy(it => it.Row.Key))
        {
            // several zeros in the same row are intended: the gunner on the roof, for example, neither walks nor strikes
            if (rowZeros.Count() == 1)
                Report(rowZeros.First(), "this is the only 0 among the numbers above and below it");
        }

        void ReportOutliers(Cell[] cells)
        {
            double[] numbers = [.. cells.Select(it => it.Number)];
            foreach (var (index, cell) in cells.Index())
            {
                if (IsOutlier(numbers, index))
                    Report(cell, string.Create(CultureInfo.InvariantCulture, $"{cell.Number} is far from the numbers above and below it"));
            }
        }

        void Report(Cell cell, string fault)
        {
            if (!reportedFields.Contains((cell.Row.Key, cell.Column.Field)))
                cell.Row.ReportFault(cell.Column.Field, fault, isFatal: false);
        }
    }

    /// <summary>Returns the cells from top to bottom, without default values, which are above the table and belong to many rows.</summary>
    static Cell[] SortByLine(IEnumerable<Cell> column)
    {
        var ownLines = column.GroupBy(it => it.Line).Where(it => it.Count() == 1);
        return [.. ownLines.Select(it => it.First()).OrderBy(it => it.Line)];
    }

    static IEnumerable<Cell> GetCells(ConfigValues table, ConfigFolder config)
    {
        foreach (var row in table.Select(it => it.Value).OfType<ConfigValues>())
        {
            string family = row.Key[..(row.Key.LastIndexOf('_') + 1)];
            foreach (var (field, value) in row)
            {
                var location = config.GetLocation(row.Key, field);
                string[] parts = Convert.ToString(value, CultureInfo.InvariantCulture)!.Split(';');
                foreach (string amount in parts.Where(it => Amount().IsMatch(it)))
                {
                    string pattern = Number().Replace(amount, "#");
                    foreach (var (index, number) in ParseNumbers(amount).Index())
                        yield return new Cell(row, location.Line, new Column(location.File, family, field, pattern, index), number);
                }
            }
        }
    }

    static IEnumerable<double> ParseNumbers(string amount) =>
        Number().Matches(amount).Select(it => ContentNumber.ParseDouble(it.Value));

    /// <summary>
    /// Whether a number is far above or below both its neighbours, and much farther than others are. The first, the last and a 1 never
    /// are.
    /// </summary>
    static bool IsOutlier(double[] numbers, int index)
    {
        double number = numbers[index];
        // a 1 is often meant as the lowest possible number, such as the weight of the rarest prize
        if (index == 0 || index == numbers.Length - 1 || number == 1)
            return false;

        double before = numbers[index - 1];
        double after = numbers[index + 1];
        bool isBetween = Math.Min(before, after) <= number && number <= Math.Max(before, after);
        if (isBetween)
            return false;

        double leap = Math.Min(GetRatio(before, number), GetRatio(number, after));
        var steps = numbers.Zip(numbers[1..], GetRatio);
        var otherSteps = steps.Where((_, step) => step != index - 1 && step != index);
        return leap >= MinLeap && leap >= MinContrast * otherSteps.DefaultIfEmpty(1).Max();
    }

    static double GetRatio(double a, double b) => Math.Max(a / b, b / a);

    /// <summary>An amount, which has only words and numbers. Conditions and ranges don't match, as they may be open-ended.</summary>
    [GeneratedRegex(@"^[\w. ]+$")]
    private static partial Regex Amount();

    /// <summary>A number on its own, not one in a name such as "item_2".</summary>
    [GeneratedRegex(@"(?<![\w.])[0-9]+(\.[0-9]+)?(?![\w.])")]
    private static partial Regex Number();
}
