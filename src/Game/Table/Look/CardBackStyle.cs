namespace Corvane.Game.Table;

/// <summary>A card back; the stored number is ten times that of its picture.</summary>
public enum CardBackStyle
{
    CardBack1 = 10, CardBack2 = 20, CardBack3 = 30, CardBack4 = 40, CardBack5 = 50, CardBack6 = 60, CardBack7 = 70, CardBack8 = 80,
    CardBack9 = 90, CardBack10 = 100, CardBack11 = 110, CardBack12 = 120, CardBack13 = 130, CardBack14 = 140, CardBack15 = 150, CardBack16 = 160,
    CardBack17 = 170, CardBack18 = 180, CardBack19 = 190, CardBack20 = 200, CardBack21 = 210, CardBack22 = 220, CardBack23 = 230, CardBack24 = 240,
}
