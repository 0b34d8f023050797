using Kit;

namespace Client.Phone;

/// <summary>A kind of phone to try the client on: what cuts into its screen, and what it says of itself.</summary>
/// <param name="Top">How much of the screen a notch takes off above.</param>
/// <param name="Bottom">How much the bar for gestures takes off below.</param>
/// <param name="Cut">How wide the notch is; 0 for none.</param>
internal sealed record PhoneProfile(string Name, int Top, int Bottom, int Cut, string Model, string System, params (string Name, object Answer)[] Answers)
{
    private const int Height = 1000;

    public static readonly PhoneProfile[] All =
    [
        new("plain", 0, 0, 0, "Toy Phone", "Android OS 13 / API-33"),
        new("notch", 64, 26, 300, "Toy Phone Notch", "Android OS 13 / API-33", ("getDisplayCutout", 64)),
        new("camera", 52, 26, 52, "Toy Phone Dot", "Android OS 14 / API-34", ("getDisplayCutout", 52)),
        new("old", 56, 0, 220, "Toy Phone 8", "Android OS 8 / API-26", ("getprop", "V9"), ("android.os.SystemProperties.getInt", 1)),
    ];

    public static PhoneProfile Find(string name) =>
        Array.Find(All, profile => profile.Name == name)
            ?? throw new ArgumentException($"There is no phone '{name}', only {string.Join(", ", All.Select(profile => profile.Name))}.");

    public void Apply(Device device)
    {
        var screen = device.ScreenSize;
        device.Model = Model;
        device.SystemText = System;
        device.SafeArea = new(0, Bottom, screen.X, screen.Y - Top - Bottom);
        foreach (var (name, answer) in Answers) device.Phone.On(name, _ => answer);
    }

    /// <summary>Shows what would hide the screen there.</summary>
    public void Draw(World client)
    {
        if (Cut == 0) return;
        var world = new World(parent: client);
        client.Device.Worlds.Add(world, Height);
        using var _ = world.Use();
        world.Input.Wants = _ => false;
        var widgets = new Widgets(world.Assets);
        var canvas = Widgets.Canvas(world, "Phone");
        canvas.FillsScreen = true;
        const int hidden = 40;
        Put(Cut < 2 * Top ? 12 : -hidden, Cut, Cut < 2 * Top ? Cut - 16 : Top + hidden - 8);
        if (Bottom > 0) Put(client.Device.ScreenSize.Y - Bottom / 2 - 4, 220, 8);

        void Put(float top, float width, float height)
        {
            var part = widgets.Show(canvas.Transform, "pill/night", "Part");
            part.Color = Color.Black;
            part.Rectangle.Pin(0.5f, 1).Put(0, -top, width, height);
        }
    }
}
