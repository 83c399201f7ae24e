/*
 * Writes a measurement in columns and compares the unrounded value, so 1.204 against 1.2 prints as
 * 1.2 yet MISSED.
 */
namespace Corvane.Workshop.Bench;

/// <summary>Prints measurements beside their goals.</summary>
static class Goals
{
    public static void WriteGoal(this TextWriter output, string what, double value, double most, string unit) =>
        output.WriteLine($"  {what,-62}{value,8:0.##} {unit,-7} goal: at most {most:0.##}, {(value <= most ? "met" : "MISSED")}");
}
