/*
 * Shows a row of pictures, each for a set time or until ShowNext is called, and fades the last one
 * out. Play starts PlayWork, which runs ShowImage once for each picture; curIndex says which one
 * is due, and signaled carries the wish to go on from ShowNext to the waiting ShowImage. Pictures
 * come from one of two arrays, chosen by language.
 */
using System.Collections;
using Zuz.Common;
using Zuz.UI;

namespace Zuz.Battle;

/// <summary>A story in pictures.</summary>
public class BattleCutsceneCartoon : BattleCutscene
{
    private const string Chinese = "zh";

    /// <summary>Seconds that each picture stays.</summary>
    public float waitTime = 8;

    public float fadeInTime = 0.5f;
    public float fadeOutTime = 0.5f;
    public float startAlpha = 0.3f;
    public float endAlpha = 0.1f;
    public RawImage? image;
    public SpriteSwitcher? nextImage;
    public Texture?[] zh_texs = [];
    public Texture?[] en_texs = [];
    [NotStored] public int curIndex;
    [NotStored] public bool signaled;
    [NotStored] public CanvasGroup? cg;
    [NotStored] public bool isPlaying;

    private static bool IsChinese => GameSchemeProxy.Lang.GetUseLang() == Chinese;

    public override void Play()
    {
        if (!isPlaying) Begin(PlayWork(), () => isPlaying = false);
    }

    public override bool IsPlaying() => isPlaying;

    public override void Stop()
    {
        StopRoutines();
        isPlaying = false;
    }

    public void ShowNext()
    {
        curIndex++;
        if (curIndex < zh_texs.Length)
        {
            // The index has moved already, so ShowImage leaves without counting again. Of three
            // pictures, a call during the first sets curIndex to 1, and the next round shows the
            // second.
            signaled = true;
            return;
        }

        if (cg != null) cg.OpacityTo(endAlpha, fadeOutTime);
        // After the last picture signaled stays unset, so ShowImage goes on waiting under the fade
        // until Stop ends the routines.
        CallLater(Stop, fadeOutTime);
    }

    public bool CheckInput(bool reset)
    {
        if (!signaled) return false;
        signaled = !reset;
        return true;
    }

    public IEnumerator PlayWork()
    {
        isPlaying = true;
        curIndex = 0;
        cg = image == null ? null : image.Get<CanvasGroup>();
        if (nextImage != null) nextImage.Switch(IsChinese ? 0 : 1);
        // Here i only limits the number of rounds; the picture is taken from curIndex.
        for (var i = 0; i < zh_texs.Length; i++)
        {
            if (cg != null)
            {
                cg.Opacity = startAlpha;
                cg.OpacityTo(1, fadeInTime);
            }

            yield return ShowImage();
            // Reached with curIndex at the end only when the last picture's time ran out.
            if (cg == null || curIndex < zh_texs.Length) continue;
            cg.OpacityTo(endAlpha, fadeOutTime);
            yield return Wait.Seconds(fadeOutTime);
            break;
        }

        isPlaying = false;
    }

    public IEnumerator ShowImage()
    {
        // Both arrays must reach the index, whichever language is used. Otherwise the round ends
        // at once, without its waiting time.
        if (curIndex >= zh_texs.Length || curIndex >= en_texs.Length || image == null)
        {
            curIndex++;
            yield break;
        }

        image.Picture = (IsChinese ? zh_texs : en_texs)[curIndex];
        for (var elapsed = 0f; elapsed < waitTime; elapsed += Clock.Delta)
        {
            if (CheckInput(true)) yield break;
            yield return null;
        }

        curIndex++;
    }
}
