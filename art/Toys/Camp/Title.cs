namespace Toys;

public static partial class Camp
{
    [Toy(Above = 4)]
    public static void TitleZ(ToyBuilder letter) => MakeTitle(letter, "Z");

    [Toy(Above = 4)]
    public static void TitleU(ToyBuilder letter) => MakeTitle(letter, "U");

    /// <summary>A letter of the game's name: a cream face on a thicker body. Made larger and then shrunk, because it fills half a screen.</summary>
    private static void MakeTitle(ToyBuilder letter, string text)
    {
        const float fine = 4, height = 2 * fine, body = .37f * height, face = .25f * height;
        letter.Text(text, height, body, .5f * fine, .17f * fine).Plastic(letter.Main(Plum)).Scale(1 / fine);
        letter.Text(text, height, face, .3f * fine, .12f * fine).At(y: (body - face) / 2, z: .2f * fine).Plastic(Cream).Scale(1 / fine);
    }
}
