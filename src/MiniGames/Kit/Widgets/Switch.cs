/*
 * Two toggles that differ only in how ShowMark draws their state: one swaps the ground and moves a
 * knob, the other swaps the picture and the colour of the word.
 */
namespace Kit;

/// <summary>A toggle whose knob slides.</summary>
public sealed class Switch : Toggle
{
    private const float SlideTime = 0.12f;

    public Image? Ground;
    public Rectangle? Knob;
    public Sprite? On;
    public Sprite? Off;
    /// <summary>
    /// The knob rests at half of this to either side: 43 gives 21.5 and -21.5.
    /// </summary>
    public float Way = 43;

    private bool isShown;

    protected override void ShowMark(bool on)
    {
        if (Ground != null) Ground.Sprite = on ? On : Off;
        if (Knob == null) return;
        var place = new Vector2(on ? Way / 2 : -Way / 2, Knob.AnchoredPosition.Y);
        if (isShown) Knob.SlideTo(place, SlideTime).RealTime();
        else Knob.AnchoredPosition = place;
        // The next call slides the knob only if this one found the switch active; otherwise it
        // jumps.
        isShown = IsActive;
    }
}

/// <summary>A toggle with a picture for each state.</summary>
public sealed class PictureToggle : Toggle
{
    public Image? Ground;
    public Text? Label;
    public Sprite? On;
    public Sprite? Off;
    public Color LabelOn = Color.White;
    public Color LabelOff = Look.InkSoft;

    protected override void ShowMark(bool on)
    {
        if (Ground != null) Ground.Sprite = on ? On : Off;
        if (Label != null) Label.Color = on ? LabelOn : LabelOff;
    }
}
