namespace Corvane.Game.Engine;

/// <summary>A rank, or in rules a set of ranks: one bit for each, so that the next higher rank is twice the value.</summary>
[Flags]
public enum CardRank : short
{
    None = 0,
    A = 1,
    R2 = 2,
    R3 = 4,
    R4 = 8,
    R5 = 16,
    R6 = 32,
    R7 = 64,
    R8 = 128,
    R9 = 256,
    R10 = 512,
    J = 1024,
    Q = 2048,
    K = 4096,

    /// <summary>All thirteen ranks at once: the wild card.</summary>
    Joker = 8191,

    /// <summary>The bit above the king, which no card has.</summary>
    Everything = 8192,
}
