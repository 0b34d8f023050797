using Kit;

namespace Client.Start;

/// <summary>Says where the new program lies, or that it did not arrive.</summary>
internal sealed class InstallPrompt : Component
{
    public AssetsUpdator Updater = null!;
    public Text? Message;
    public SlabButton? Button;

    protected override void OnEnable()
    {
        if (Button == null) return;
        var file = Path.GetFileName(Updater.cachefullfileName);
        Message!.Content = file == "" ? I18NManager.GetText("package_missing") : string.Format(I18NManager.GetText("install_package"), file);
        Button!.Label!.Content = I18NManager.GetText(file == "" ? "try_again" : "install");
    }
}
