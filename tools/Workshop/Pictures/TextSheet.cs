/*
 * Sets sample captions on one canvas and saves it as a PNG. Print builds the scene inside the
 * host's Do and saves the picture after that: the languages take a row each on the left, the kinds
 * stand in a column on the right. Write makes each caption and lets its caller change the
 * settings. Nothing here tests the result; log entries and the path go to the console.
 */
using System.Numerics;
using Corvane.Stages;

namespace Corvane.Workshop.Pictures;

/// <summary>Prints captions in every language and of every kind: whether they stand right is judged by eye.</summary>
static class TextSheet
{
    static readonly (string Language, string Word, string Sentence)[] Languages =
    [
        ("en", "Play", "Choose how many suits you want to play with. More suits, harder game."),
        ("de", "Spielen", "Wähle, mit wie vielen Farben du spielen möchtest. Mehr Farben, schwereres Spiel."),
        ("es", "Jugar", "Elige con cuántos palos quieres jugar. Más palos, más difícil."),
        ("fr", "Jouer", "Choisissez le nombre de couleurs. Plus il y en a, plus c’est difficile."),
        ("ptbr", "Jogar", "Escolha com quantos naipes você quer jogar. Mais naipes, mais difícil."),
        ("ptpt", "Jogar", "Escolhe com quantos naipes queres jogar. Mais naipes, mais difícil."),
        ("ru", "Играть", "Выберите, сколько мастей будет в игре. Чем больше мастей, тем сложнее."),
        ("ar", "العب", "اختر عدد الأشكال التي تريد اللعب بها. كلما زاد العدد (1–4) زادت الصعوبة."),
        ("hi", "खेलें", "चुनें कि आप कितने रंगों के साथ खेलना चाहते हैं। जितने अधिक रंग, उतना कठिन खेल।"),
        ("th", "เล่น", "เลือกจำนวน\u200bดอกไพ่\u200bที่ต้องการ\u200bเล่น ยิ่งมี\u200bหลายดอก เกม\u200bก็ยิ่ง\u200bยากขึ้น"),
        ("vi", "Chơi", "Chọn số chất bài bạn muốn chơi. Càng nhiều chất, ván bài càng khó."),
        ("ja", "プレイ", "使うスートの数を選んでください。多いほど難しくなります。"),
        ("ko", "플레이", "사용할 무늬의 수를 선택하세요. 무늬가 많을수록 어려워집니다."),
        ("zhhans", "开始", "选择要使用的花色数量。花色越多，难度越高。"),
        ("zhhant", "開始", "選擇要使用的花色數量。花色越多，難度越高。"),
    ];

    /// <summary>
    /// Each text comes with the settings that bring out its effect; null leaves the caption as
    /// Write makes it.
    /// </summary>
    static readonly (string Text, Action<Caption>? Kind)[] Kinds =
    [
        ("Regular, <b>bold</b>, <i>italic</i>, <color=#D23A34>red</color>, <alpha=#60>pale", c => c.Weight = 400),
        ("<size=150%>Large</size>, 2<size=60%><voffset=0.5em>nd</voffset></size>, <size=11>small", null),
        ("A <colour=red>broken</colour> mark", null),
        ("11:11:11 and 00:48:26", c => c.Weight = 700),
        ("Capitals, wide apart", c => (c.UpperCase, c.LetterSpacing, c.Size) = (true, 0.08f, 12)),
        ("Text that spills because it is too long for the line", c => c.Wraps = false),
        ("Text that is shortened because it is too long", c => (c.Wraps, c.Overflow) = (false, Overflow.Ellipsis)),
        ("Text that is cut because it is too long for the line", c => (c.Wraps, c.Overflow) = (false, Overflow.Cut)),
        ("Text that shrinks because it is too long for the line", c => (c.Wraps, c.LeastSize) = (false, 8)),
        ("Colours over all", c => (c.Size, c.Weight, c.Color, c.Gradient) = (26, 700, Color.White, Gradient.Linear("#D23A34", "#2C5282", 90))),
        ("Colours on letters", c => (c.Size, c.Weight, c.Color, c.Gradient) = (26, 700, Color.White, Gradient.Linear("#D23A34", "#2C5282") with { PerLetter = true })),
        ("Soft shadow 9,215", c => (c.Size, c.Weight, c.Color, c.HasShadow) = (26, 700, "#E9C46A", true)),
    ];

    public static void Print(string path)
    {
        using var host = new HeadlessHost(1200, 1110);
        // Attached before the scene is built, so that entries written meanwhile are printed too.
        host.Stage.Log.Written += entry => Console.WriteLine(entry);
        host.Do(() =>
        {
            var camera = new SceneObject("Camera").Add(new Camera { Background = "#F3F5F3" });
            var sheet = new SceneObject("Sheet");
            sheet.Add(new Canvas { ReferenceSize = new(1200, 1110), Camera = camera });
            for (var i = 0; i < Languages.Length; i++)
            {
                var (language, word, sentence) = Languages[i];
                // Rows are 72 apart and their boxes end at most 64 below y. The fifteenth starts
                // at 20 + 14 * 72 = 1028 and ends at 1092, so one more language needs a higher
                // canvas, both in HeadlessHost and in ReferenceSize.
                var y = 20 + i * 72;
                Write(sheet, language, new(20, y, 60, 44), null, c => (c.Size, c.Color) = (13, "#6B7480"));
                Write(sheet, word, new(80, y, 130, 44), "#14705A", c => (c.Language, c.Weight, c.Color, c.Align) = (language, 600, Color.White, new(0.5f)));
                Write(sheet, sentence, new(220, y, 290, 64), Color.White, c => (c.Language, c.Size, c.Align) = (language, 15, new(0, 1)));
                // The bold sentence must stay on one line and is shortened with an ellipsis; the
                // one below it may shrink to size 6 instead.
                Write(sheet, sentence, new(520, y, 290, 30), Color.White, c => (c.Language, c.Weight, c.Wraps, c.Overflow) = (language, 700, false, Overflow.Ellipsis));
                Write(sheet, sentence, new(520, y + 34, 290, 30), Color.White, c => (c.Language, c.LeastSize, c.Wraps) = (language, 6, false));
            }
            // The ground is chosen by the text: only a kind that starts with "Soft" gets the green
            // one behind its light letters, so rewording it can change the panel too.
            for (var i = 0; i < Kinds.Length; i++)
                Write(sheet, Kinds[i].Text, new(840, 20 + i * 54, 320, 44), Kinds[i].Text.StartsWith("Soft") ? "#1C7A63" : Color.White, Kinds[i].Kind);
        });
        host.SavePicture(path);
        Console.WriteLine(path);
    }

    /// <summary>
    /// The place holds left, top, width and height, counted from the sheet's upper left corner.
    /// Positions in the scene run upwards, so the top is negated: 92 becomes -92.
    /// </summary>
    static void Write(SceneObject sheet, string text, Vector4 place, Color? ground, Action<Caption>? more)
    {
        var box = new SceneObject(text, sheet) { Anchor = new(0, 1), Pivot = new(0, 1), Position = new(place.X, -place.Y), Size = new(place.Z, place.W) };
        if (ground is { } color) box.Add(new Panel(color, 6));
        var caption = new Caption { Text = text, Color = "#1B2230" };
        // Runs after the defaults are set, so that a caller can replace them, such as the dark
        // colour by white.
        more?.Invoke(caption);
        box.Add(caption);
    }
}
