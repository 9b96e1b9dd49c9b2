import { getString } from '../../texts/localization'
import { ServerHtml } from './server-html'

/** What a managed client says of his goods, in his own HTML. */
export const CommodityDetails = ({ html, class: look = '' }: { html: string; class?: string }) =>
  html && (
    <section class={`border-line border-t ${look}`}>
      <h2 class="caption12ptBold mb-2 text-ink-soft" data-testid="tv_commodity_details">
        {getString('commodityDetails').toUpperCase()}
      </h2>
      <div data-testid="html_commodity_details">
        <ServerHtml html={html} mayQuoteTrader class="body2_14ptRegular text-ink" />
      </div>
    </section>
  )
