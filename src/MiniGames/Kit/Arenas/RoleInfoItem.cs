namespace Kit;

/// <summary>A row of a ranking, in the colour of whoever stands there.</summary>
public sealed class RoleInfoItem
{
    private readonly Image rankBg;
    private readonly Text rankTxt, scoreTxt;

    internal RoleInfoItem(Widgets widgets, Transform canvas, Rect area)
    {
        rankBg = widgets.Show(canvas, "pill/cream", "Rank");
        rankBg.Rectangle.Pin(0, 1).Put(area.X, area.Y, area.Width, area.Height);
        rankTxt = widgets.PictureLabel(rankBg.Transform, "", 22);
        rankTxt.Rectangle.Fill(0, 0, 90, 0);
        scoreTxt = widgets.PictureLabel(rankBg.Transform, "", 28);
        scoreTxt.Rectangle.Fill(34, 0, 0, 0);
    }

    /// <param name="index">From 1 on.</param>
    /// <param name="tag">Nobody leaves the row empty.</param>
    public void UpdateByInfoItem(int index, NameInfoUI? tag)
    {
        SetActive(tag is not null);
        if (tag is null) return;
        rankBg.Color = tag.InfoColor;
        rankTxt.Content = $"{index}.";
        scoreTxt.Content = $"{tag.CellNum}";
    }

    public void SetActive(bool isOn) => rankBg.Object.SetActive(isOn);
}
